#pragma once
#include "shell/stacks/DialogRoot.h"

class ToolTip;

// Lets the player rate the game with stars. The number of stars is only shown, never saved or sent.
class QZUserRatingDialogs : public DialogRoot {
public:
    static constexpr std::string_view QZIdentifier = "s_dialog_user_rating", UserRatingKey = "CompleteUserRatingKey";

    void OnButtonClickAttempt(int starIndex);

protected:
    void AfterShow(const std::any&) override;

private:
    void ClearStars();
    Routine LightStars(int lastIndex);

    std::vector<Ref<Object>> m_stars;
    Ref<ToolTip> m_toolTip;

    Ref<Running> m_lighting;

    DESCRIBE(QZUserRatingDialogs, DialogRoot, m_stars, m_toolTip, OnButtonClickAttempt)
};
