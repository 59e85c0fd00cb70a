#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/gestures/CartesianDir.h"
#include "shell/stacks/OverlayRoot.h"

namespace engine {
class ClipPlayer;
class Text;
}
class TemporaryInventoryController;
enum class RewardParticleType : int;

// Shows the rewards that the player earns for correct swipes during a spring jump. ShowOverlay() needs the
// TemporaryInventoryController as its parameter.
class DanceGesturesOverlay : public OverlayRoot {
public:
    void Action_ShowTemporaryInventory();
    void Action_SpawnRings();

protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void SampleAnimation(float normalisedTime) const;
    void PlayReward(float speed, std::string_view count);
    void SetVisualDataForStoreGroup(ResourceName resource);
    Routine AwaitReward();
    void StopWaitingForRings();
    void OnRingsArrived(RewardParticleType, float duration);
    void EndDancingInSeconds(float seconds);

    void Event_OnSingleSpringGestureSuccess(CartesianDir);
    void Event_SpringGestureSuccess();
    void Event_PauseGameState(bool paused);

    Ref<ClipPlayer> m_animation; // its default clip shows a reward; events in the clip call the functions Action_...
    Ref<Object> m_currencyImage, m_styleBonusText;
    Ref<Text> m_rewardCountText;
    float m_springRewardAnimationSpeed = 2, m_normalisedAnimationRewardComplete = 0.8f,
          m_currencyImageScaleMultiplier = 3;
    float m_postRewardDelay = 0, m_delayAfterParticlesSeconds = 0.5f;

    VisualContentLoader m_visualContentLoader;
    VisualContentLoader::RequestedVisualData m_visualData;
    Ref<TemporaryInventoryController> m_temporaryInventoryController;
    int m_numRingsAwarded = 0;
    bool m_shouldGiveStyleAward = false; // true once the player has made all swipes of the dance

    DESCRIBE(DanceGesturesOverlay, OverlayRoot, m_animation, m_currencyImage, m_styleBonusText, m_rewardCountText,
             m_springRewardAnimationSpeed, m_normalisedAnimationRewardComplete, m_currencyImageScaleMultiplier,
             m_postRewardDelay, m_delayAfterParticlesSeconds, Action_ShowTemporaryInventory, Action_SpawnRings)
};
