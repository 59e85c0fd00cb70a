#pragma once
#include "engine/scene/SpawnPool.h"
#include "play/PlayedGameTest.h"
#include "play/SpringToBoss.h"
#include "run/bosses/Boss.h"
#include "run/bosses/behaviours/BossAttack.h"

// The whole game, in a run that is led to a boss.
class BossFixture : public PlayedGameTest {
protected:
    using Phase = BossBattleSystem::Phase::Types;

    [[nodiscard]] bool StartRun(int seed = 1) { return Install(seed) && PressPlay() && CrossStartLine(); }
    [[nodiscard]] bool CrossStartLine() {
        return RunUntil([] { return Zolt::Tracker() && Zolt::Tracker()->PastStartLine(); });
    }
    // Up to the landing on his track.
    [[nodiscard]] bool MeetBoss() {
        SpringToBoss();
        const bool landed = RunUntilEvent("OnSpringEnd", 20);
        return landed && BossBattleSystem::BattleInProgress();
    }
    static bool IsIn(Phase phase) {
        return BossBattleSystem::CurrentPhase() && BossBattleSystem::CurrentPhase()->type == phase;
    }
    // Unharmed, and without a touch.
    [[nodiscard]] bool CoastUntil(const std::function<bool()>& holds) {
        Zolt::Tracker()->SetInvulnerable(true);
        const bool held = RunUntil(holds, 90);
        Zolt::Tracker()->SetInvulnerable(false);
        return held;
    }
    [[nodiscard]] bool CoastTo(Phase phase) {
        return CoastUntil([phase] { return IsIn(phase); });
    }
    [[nodiscard]] bool CoastToWindow() {
        return CoastUntil([] { return BossAttack::Current()->IsInGestureWindow(); });
    }
    // The autopilot plays on until he is back on the ground after the battle, or dead.
    [[nodiscard]] bool Fight() {
        const int landings = m_events->Count("OnSpringEnd");
        return FlyUntil([&] { return Zolt::Tracker()->IsDead() || m_events->Count("OnSpringEnd") > landings; }, 90);
    }
    static PooledList<Ref<Object>> Thrown() { return Boss::GetInstance()->Weapons()->HandedOut(); }
    static float Ahead(const Object& object) { return Zolt::Transform()->ToLocal(object.Position()).z; }
};
