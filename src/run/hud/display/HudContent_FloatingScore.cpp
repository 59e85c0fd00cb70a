#include "run/hud/display/HudContent_FloatingScore.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "run/hud/score/ComboTracker.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(HudContent_FloatingScore);

void HudContent_FloatingScore::OnStart() {
    using Self = HudContent_FloatingScore;
    EventDispatch::RegisterInterest("OnScoreIncreased", this, &Self::Event_OnScoreIncreased);
    EventDispatch::RegisterInterest("OnRingStreakCompleted", this, &Self::Event_OnRingStreakCompleted);
}

void HudContent_FloatingScore::Spawn(std::string_view text, Colour colour) {
    m_currentScoreEntry = (m_currentScoreEntry + 1) % m_floatingScorePool.size();
    Object& popup = *m_floatingScorePool[m_currentScoreEntry];
    popup.SetActive(false); // it may still be rising
    popup.SetActive(true);

    const Vector3 above = Zolt::Transform()->Position() + Vector3(0, m_floatingScoreYOffset, 0);
    Rectangle::Of(popup).SetAnchoredPosition(Rectangle::Of(*this).ScreenToLocal(Camera::Main()->WorldToScreen(above)));
    Text& label = *popup.FindBelow<Text>();
    label.SetText(text);
    label.SetColour(colour);
}

void HudContent_FloatingScore::Event_OnScoreIncreased(const ScoreTracker::ScoreParams& score) {
    if (score.additionalScore == 0) return;
    Spawn("+" + LanguageUtils::FormatNumber(score.additionalScore),
          ComboTracker::Current() > 1 ? m_comboColour : m_pointsColour);
}

void HudContent_FloatingScore::Event_OnRingStreakCompleted(int, float, float) {
    Spawn(StringTable::GetString("HUD_RING_STREAK"_text), m_streakColour);
}
