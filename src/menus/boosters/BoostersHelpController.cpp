#include "menus/boosters/BoostersHelpController.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(BoostersHelpController);

namespace {

constexpr int boostersInTopRow = 3;

float NoFigure() { return 0; }
float PercentOfScore() { return float(Boosters::AddedScorePercent()); }

struct Help {
    Strings title, text;
    float (*figure)() = &NoFigure;
};
constexpr std::array<Help, Boosters::NumberOfBoosters> helps{{
    {"BOOSTERS_TITLE_SPRING_BOOSTER"_text, "BOOSTERS_DESC_SPRING_BOOSTER"_text},
    {"BOOSTERS_TITLE_COMBO_BOOSTER"_text, "BOOSTERS_DESC_COMBO_BOOSTER"_text},
    {"BOOSTERS_TITLE_STREAK_BOOSTER"_text, "BOOSTERS_DESC_STREAK_BOOSTER"_text},
    {"BOOSTERS_TITLE_SCORE_BOOSTER"_text, "BOOSTERS_DESC_SCORE_BOOSTER"_text, &PercentOfScore},
    {"BOOSTERS_TITLE_GOLDEN_GRIZMEK"_text, "BOOSTERS_DESC_GOLDEN_GRIZMEK"_text, &Boosters::GoldenEnemyScoreMultipler},
}};

}

void BoostersHelpController::OnEnable() {
    m_gestureMonitor.Reset();
    Reset();
}

void BoostersHelpController::OnUpdate() {
    m_gestureMonitor.Update();
    m_showHelpWindow = m_helpSetUp && m_gestureMonitor.LongPressActive();
    if (m_showHelpWindow && !std::exchange(m_triggeredHelpWindow, true)) m_showBoosterHelp();
}

void BoostersHelpController::ShowHelpForBooster(int helpID) {
    m_helpSetUp = true;
    const Help& help = helps.at(helpID - 1);
    m_helpTitle->SetText(StringTable::Format(help.title, help.figure()));
    m_helpText->SetText(StringTable::Format(help.text, help.figure()));
    m_helpRoot->SetAnchoredPosition({m_helpRoot->AnchoredPosition().x,
                                     helpID <= boostersInTopRow ? m_topRowHelpPositionY : m_bottomRowHelpPositionY});
    for (int i = 0; i < std::ssize(m_slotArrows); ++i) m_slotArrows[i]->SetActive(i + 1 == helpID);
}

// Hides the help one frame after the player has released a booster's button. During that frame, TriggeredHelpWindow()
// stays true, so that MenuBoosters ignores the click on the button.
void BoostersHelpController::HideBoosterHelp() {
    if (Active()) StartRoutine(CallAfter(NextFrame(), [this] { Reset(); }));
}
