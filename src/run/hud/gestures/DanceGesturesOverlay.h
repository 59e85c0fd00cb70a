#pragma once
#include "app/stacks/OverlayRoot.h"
#include "common/localisation/Strings.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Text.h"
#include "run/hud/rings/TemporaryInventoryController.h"
#include "run/player/input/CartesianDir.h"

// What the player sees of the dance on a spring: a cheer for each right swipe, and rings for a dance without a fault.
// The dance waits for its "SpringRewardCompleted" and "DancingRewardFlowFinished". It is opened with the counter of
// held rings.
// Stand-in: single swipes earn nothing but the cheer.
class DanceGesturesOverlay : public OverlayRoot {
public:
    void Action_SpawnRings() { StartRoutine(DeliverStyleBonus()); }

protected:
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Cheer(Strings text, std::string_view clip);
    Routine DeliverStyleBonus();

    void Event_OnSingleSpringGestureSuccess(CartesianDir);
    void Event_SpringGestureFailure() { Cheer(m_missText, "miss"); }
    void Event_SpringGestureSuccess();
    void Event_PauseGameState(bool paused);

    // Authored
    Ref<ClipPlayer> m_animation; // clips "cheer", "miss", "styleBonus" and "rest"
    Ref<Text> m_cheerText, m_rewardCountText;
    Ref<Object> m_currencyImage;
    std::vector<Strings> m_cheers; // rising
    Strings m_missText = Strings::NONE;
    float m_delayAfterParticlesSeconds = 0.5f;

    Ref<TemporaryInventoryController> m_temporaryInventoryController;
    std::size_t m_rightSwipes = 0;
    int m_numRingsAwarded = 0;

    DESCRIBE(DanceGesturesOverlay, OverlayRoot, m_animation, m_cheerText, m_rewardCountText, m_currencyImage, m_cheers,
             m_missText, m_delayAfterParticlesSeconds, Action_SpawnRings)
};
