#pragma once
#include "menus/missions/MissionCardBase.h"

namespace engine {
class ParticleEffect;
class SoundClip;
}
class VessaEventTimer;
enum class SpringType : int;

// The small mission card during a run. Slides in when its mission makes progress or is completed, and out again after a
// while.
class MissionCardHUD : public MissionCardBase {
public:
    bool CardVisible() const { return m_presence == Presence::Visible; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void UpdateTrackedMission() override;

private:
    enum class Presence { Hidden, Entering, Visible };
    static constexpr int cheersPerMission = 10;

    void StopListening();
    void OnProgress();
    void OnComplete(Mission&);
    void OnTimerFinished();

    void TryShowMissionCard();
    bool ShouldHideMissionCard() const;
    void PlayIntroAnimation();
    void OnIntroAnimationComplete();
    void PlayCompleteAnimation();
    void PlayHideAnimation();
    void TryRefreshMissionCard();

    void MakeWay();
    void ComeBack();
    void Event_OnSpringStart(SpringType) { MakeWay(); }
    void Event_OnNewGameStarted() { m_bossOrSpringInProgress = false; }

    float m_progressDisplayDuration = 3, m_completeDisplayDuration = 1.5f, m_introDisplayDuration = 2;
    Ref<VessaEventTimer> m_timer;
    Ref<SoundClip> m_animateInSound, m_animateOutSound, m_progressSound, m_completeSound;
    Ref<ParticleEffect> m_progressParticle; // may be null

    Presence m_presence = Presence::Hidden;
    int m_shownAmount = 0;
    bool m_pendingCompleteAnimation = false, m_bossOrSpringInProgress = false, m_keepCardsOnScreen = false;

    DESCRIBE(MissionCardHUD, MissionCardBase, m_progressDisplayDuration, m_completeDisplayDuration,
             m_introDisplayDuration, m_timer, m_animateInSound, m_animateOutSound, m_progressSound, m_completeSound,
             m_progressParticle)
};
