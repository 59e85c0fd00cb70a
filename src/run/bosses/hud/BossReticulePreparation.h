#pragma once
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"

// Puts the clip player on its object into the first pose of its default clip whenever it comes on, so that the last
// pose of the time before is never seen.
class BossReticulePreparation : public Component {
public:
    static void SetAnimSpeed(ClipPlayer& player, float speed) { player.State(player.DefaultName())->SetSpeed(speed); }

protected:
    void OnEnable() override;

    DESCRIBE(BossReticulePreparation, Component)
};
