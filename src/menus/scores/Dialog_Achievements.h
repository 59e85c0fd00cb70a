#pragma once
#include "shell/stacks/DialogRoot.h"

// One row in the list of achievements. Bindings in the content files read its members.
class AchievementRow : public Component {
public:
    std::string m_title, m_goal;
    float m_share = 0;
    bool m_isEarned = false, m_isOpen = true;

    DESCRIBE(AchievementRow, Component, m_title, m_goal, m_share, m_isEarned, m_isOpen)
};

// Lists the achievements: first those that the player has not earned yet, starting with the one nearest to completion,
// then the earned ones.
class Dialog_Achievements : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Achievements Dialog";

protected:
    void BeforeShow(const std::any&) override;
    void AfterHide() override;

private:
    Ref<AchievementRow> m_rowTemplate;
    Ref<Object> m_rows; // parent of the rows, which exist only while the dialog is shown

    std::string m_summary;

    DESCRIBE(Dialog_Achievements, DialogRoot, m_rowTemplate, m_rows, m_summary)
};
