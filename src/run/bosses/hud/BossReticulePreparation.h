#pragma once
#include "core/Engine.h"
#include "engine/animation/ClipPlayer.h"

// Resets the ClipPlayer on the same object to the start of the default clip whenever the object is enabled. Otherwise
// the old pose would be visible for a moment.
class BossReticulePreparation : public Component {
public:
    static void SetAnimSpeed(ClipPlayer& player, float speed) { player.State(player.DefaultName())->SetSpeed(speed); }

protected:
    void OnEnable() override;

    DESCRIBE(BossReticulePreparation, Component)
};
