#pragma once
#include "core/systems/MonoSingleton.h"
#include "run/score/ScoreTracker.h"

namespace engine {
class CanvasGroup;
class Image;
class Rectangle;
class Sprite;
class Text;
}

// Shows earned points in popups that rise from the runner. Points of the same kind share a popup for a short time. The
// object must cover the whole HUD.
class HudContent_FloatingScore : public MonoSingleton<HudContent_FloatingScore> {
public:
    void ResetPool();
    void SpawnFloatingScore(int score, Ref<Sprite> icon, bool fromBoss);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct PoolEntry {
        Ref<Rectangle> m_rectTransform;
        Ref<CanvasGroup> m_canvasGroup;
        Ref<Text> m_label;
        Ref<Image> m_icon;

        bool m_free = true, m_trackZolt = false;
        float m_runningTime = 0, m_yOffset = 0;
        std::int64_t m_displayedScore = 0;
        Vector2 m_startPosition;
    };

    bool IsFresh(const PoolEntry& entry) const {
        return !entry.m_free && entry.m_runningTime <= m_floatingScoreReuseTime;
    }
    PoolEntry* FindEntryToJoin(Ref<Sprite> icon);
    PoolEntry& TakeEntry(Ref<Sprite> icon, bool fromBoss);
    void Release(PoolEntry& entry);
    void Place(const PoolEntry& entry) const;
    float AlphaAt(float time) const;
    Vector2 SourcePosition(bool fromBoss) const;

    void Event_OnScoreIncreased(const ScoreTracker::ScoreParams& score);

    Ref<Object> m_sourceObject; // the first popup; the others are copies
    int m_floatingScorePoolNum = 7;
    std::array<Ref<Sprite>, int(ScoreTracker::ScoreNotify::GoldenEnemyBonus) + 1> m_scoreIcons;
    Curve m_floatingScoreOffsetPercentage, m_floatingScoreAlphaInCurve, m_floatingScoreAlphaOutCurve;
    float m_floatingScoreAlphaInDuration = 0.25f, m_floatingScoreAlphaOutDuration = 0.25f;
    // Each popup waits m_floatingScoreReuseTime seconds for more points, and then rises for m_floatingScoreTime
    // seconds.
    float m_floatingScoreReuseTime = 0.5f, m_floatingScoreTime = 1;
    float m_floatingScoreYOffset = 1.3f; // height above the runner, in world units
    float m_floatingScoreMoveAmountPixels = 250, m_floatingScoreStackOffset = 100;

    std::vector<PoolEntry> m_floatingScorePool;
    std::size_t m_currentScoreEntry = 0;
    int m_activeEntryCount = 0;
    double m_lastScoreSpawnedTime = 0;

    DESCRIBE(HudContent_FloatingScore, MonoSingleton<HudContent_FloatingScore>, m_sourceObject, m_floatingScorePoolNum,
             m_scoreIcons, m_floatingScoreOffsetPercentage, m_floatingScoreAlphaInCurve, m_floatingScoreAlphaOutCurve,
             m_floatingScoreAlphaInDuration, m_floatingScoreAlphaOutDuration, m_floatingScoreReuseTime,
             m_floatingScoreTime, m_floatingScoreYOffset, m_floatingScoreMoveAmountPixels, m_floatingScoreStackOffset)
};
