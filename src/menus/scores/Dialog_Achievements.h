#pragma once
#include "shell/stacks/DialogRoot.h"

// One row of the list. The dialog writes these, and bindings show them.
class AchievementRow : public Component {
public:
    std::string m_title, m_goal;
    float m_share = 0;
    bool m_isEarned = false, m_isOpen = true;

    DESCRIBE(AchievementRow, Component, m_title, m_goal, m_share, m_isEarned, m_isOpen)
};

// Lists the achievements: first those that are open, the nearest on top, then those that have been earned.
class Dialog_Achievements : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Achievements Dialog";

protected:
    void BeforeShow(const std::any&) override;
    void AfterHide() override;

private:
    // Authored
    Ref<AchievementRow> m_rowTemplate;
    Ref<Object> m_rows; // their parent; it has them only while the dialog shows

    std::string m_summary;

    DESCRIBE(Dialog_Achievements, DialogRoot, m_rowTemplate, m_rows, m_summary)
};
