#include "run/hud/score/HudContent_FloatingScore.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "run/hud/display/HudDisplay.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(HudContent_FloatingScore);

void HudContent_FloatingScore::OnStart() {
    EventDispatch::RegisterInterest("OnScoreIncreased", this, &HudContent_FloatingScore::Event_OnScoreIncreased);
    for (int i = 0; i < m_floatingScorePoolNum; ++i) {
        Object& popup = i == 0 ? *m_sourceObject : m_sourceObject->Copy(m_sourceObject->Parent());
        PoolEntry& entry = m_floatingScorePool.emplace_back();
        entry.m_rectTransform = Rectangle::Of(popup);
        entry.m_canvasGroup = popup.Find<CanvasGroup>();
        entry.m_label = popup.FindBelow<Text>(Include::Inactive);
        entry.m_icon = popup.FindBelow<Image>(Include::Inactive);
    }
}

void HudContent_FloatingScore::ResetPool() {
    for (PoolEntry& entry : m_floatingScorePool)
        if (!entry.m_free) Release(entry);
    m_currentScoreEntry = 0;
}

void HudContent_FloatingScore::Event_OnScoreIncreased(const ScoreTracker::ScoreParams& score) {
    if (score.additionalScore != 0)
        SpawnFloatingScore(score.additionalScore, m_scoreIcons.at(int(score.notify)), score.fromBoss);
}

void HudContent_FloatingScore::SpawnFloatingScore(int score, Ref<Sprite> icon, bool fromBoss) {
    if (!HudDisplay::DisplayHud() || m_floatingScorePool.empty()) return;
    PoolEntry* joined = FindEntryToJoin(icon);
    PoolEntry& entry = joined ? *joined : TakeEntry(icon, fromBoss);
    entry.m_runningTime = 0;
    entry.m_displayedScore += score;
    entry.m_label->SetText("+" + LanguageUtils::FormatNumber(entry.m_displayedScore));
    Place(entry);
}

HudContent_FloatingScore::PoolEntry* HudContent_FloatingScore::FindEntryToJoin(Ref<Sprite> icon) {
    if (Clock::UnscaledTime() - m_lastScoreSpawnedTime >= m_floatingScoreReuseTime) return nullptr;
    for (PoolEntry& entry : m_floatingScorePool)
        if (IsFresh(entry) && (!icon || (entry.m_icon && entry.m_icon->GetSprite() == icon))) return &entry;
    return nullptr;
}

HudContent_FloatingScore::PoolEntry& HudContent_FloatingScore::TakeEntry(Ref<Sprite> icon, bool fromBoss) {
    const auto fresh =
        std::ranges::count_if(m_floatingScorePool, [this](const PoolEntry& entry) { return IsFresh(entry); });
    m_lastScoreSpawnedTime = Clock::UnscaledTime();
    m_currentScoreEntry = (m_currentScoreEntry + 1) % m_floatingScorePool.size();
    PoolEntry& entry = m_floatingScorePool[m_currentScoreEntry];
    if (std::exchange(entry.m_free, false)) ++m_activeEntryCount;

    entry.m_trackZolt = !fromBoss;
    entry.m_displayedScore = 0;
    entry.m_startPosition = SourcePosition(fromBoss);
    entry.m_yOffset = m_floatingScoreStackOffset * float(fresh);
    entry.m_rectTransform->GetObject().SetActive(true);
    if (entry.m_icon) {
        entry.m_icon->SetSprite(icon);
        entry.m_icon->GetObject().SetActive(bool(icon));
    }
    return entry;
}

void HudContent_FloatingScore::Release(PoolEntry& entry) {
    entry.m_free = true;
    entry.m_rectTransform->GetObject().SetActive(false);
    --m_activeEntryCount;
}

void HudContent_FloatingScore::OnLateUpdate() {
    if (m_activeEntryCount == 0 || !HudDisplay::DisplayHud() || !AppModes::InGame()) return;
    const Vector2 runner = SourcePosition(/*fromBoss=*/false);
    for (PoolEntry& entry : m_floatingScorePool) {
        if (entry.m_free) continue;
        if (entry.m_trackZolt) entry.m_startPosition = runner;
        entry.m_runningTime += Clock::UnscaledFrameTime();
        if (!IsFresh(entry)) entry.m_trackZolt = false;
        if (entry.m_runningTime < m_floatingScoreReuseTime + m_floatingScoreTime) Place(entry);
        else Release(entry);
    }
}

// Positions a popup. It stays on the screen even if the runner is at the edge.
void HudContent_FloatingScore::Place(const PoolEntry& entry) const {
    const float risen = m_floatingScoreOffsetPercentage.Evaluate((entry.m_runningTime - m_floatingScoreReuseTime) /
                                                                 m_floatingScoreTime);
    const Rect &room = Rectangle::Of(*this).GetRect(), &own = entry.m_rectTransform->GetRect();
    const float x = Clamp(entry.m_startPosition.x, room.x - own.x, room.x + room.width - own.x - own.width);
    entry.m_rectTransform->SetAnchoredPosition(
        {x, entry.m_startPosition.y + entry.m_yOffset + m_floatingScoreMoveAmountPixels * risen});
    entry.m_canvasGroup->SetAlpha(AlphaAt(entry.m_runningTime));
}

float HudContent_FloatingScore::AlphaAt(float time) const {
    const float fadeOutStart = m_floatingScoreReuseTime + m_floatingScoreTime - m_floatingScoreAlphaOutDuration;
    if (time <= m_floatingScoreAlphaInDuration)
        return m_floatingScoreAlphaInCurve.Evaluate(time / m_floatingScoreAlphaInDuration);
    if (time < fadeOutStart) return 1;
    return m_floatingScoreAlphaOutCurve.Evaluate((time - fadeOutStart) / m_floatingScoreAlphaOutDuration);
}

Vector2 HudContent_FloatingScore::SourcePosition(bool fromBoss) const {
    const Ref<Object> body = Zolt::MeshTransform();
    const Ref<Object> source = fromBoss && Zolt::ScoreAnchor() ? Zolt::ScoreAnchor() : body;
    if (!body || !Camera::Main()) return {};
    return Rectangle::Of(*this).ScreenToLocal(
        Camera::Main()->WorldToScreen(source->Position() + body->Up() * m_floatingScoreYOffset));
}
