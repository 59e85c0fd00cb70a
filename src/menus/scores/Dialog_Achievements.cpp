#include "menus/scores/Dialog_Achievements.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Rectangle.h"
#include "progress/stats/AchievementTracker.h"

REGISTER_TYPE(AchievementRow);
REGISTER_TYPE(Dialog_Achievements);

namespace {

// Returns the id of an achievement's text, such as "ACHIEVEMENT_1_GOAL" for the first one.
Strings TextOf(Achievements::Types type, std::string_view part) {
    return StringTable::GetStringID(fmt::format("ACHIEVEMENT_{}_{}", int(type) + 1, part));
}

// Returns the achievements in the order in which the dialog lists them. Leaves out OneOfUs, which has no texts because
// the player can't earn it.
std::vector<Achievements::Types> InListedOrder() {
    std::vector<Achievements::Types> types;
    for (int type = 0; type < Achievements::Count; ++type)
        if (StringTable::StringExists(TextOf(Achievements::Types(type), "TITLE")))
            types.push_back(Achievements::Types(type));
    std::ranges::stable_sort(types, std::greater(), [](Achievements::Types type) {
        const float percent = Achievements::PercentCompleted(type);
        return percent >= 100 ? -1 : percent;
    });
    return types;
}

}

void Dialog_Achievements::BeforeShow(const std::any&) {
    AchievementTracker& tracker = *Scene::FindFirst<AchievementTracker>();
    tracker.ReportAllProgress();

    const std::vector<Achievements::Types> types = InListedOrder();
    int earned = 0;
    for (const Achievements::Types type : types) {
        AchievementRow& row = CopyOf(*m_rowTemplate, m_rows);
        row.m_title = StringTable::GetString(TextOf(type, "TITLE"));
        row.m_goal = StringTable::Format(TextOf(type, "GOAL"), LanguageUtils::FormatNumber(tracker.AmountNeeded(type)));
        row.m_share = Achievements::PercentCompleted(type) / 100;
        row.m_isEarned = row.m_share >= 1;
        row.m_isOpen = !row.m_isEarned;
        earned += row.m_isEarned;
    }
    Rectangle::Of(*m_rows).SetAnchoredPosition({0, 0});
    m_summary = StringTable::Format("ACHIEVEMENTS_EARNED"_text, earned, int(types.size()));
}

void Dialog_Achievements::AfterHide() {
    for (const Ref<Object> row : m_rows->Children()) row->Destroy();
}
