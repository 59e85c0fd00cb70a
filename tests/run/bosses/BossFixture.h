#pragma once
#include "engine/scene/SpawnPool.h"
#include "play/PlayedGameTest.h"
#include "play/SpringToBoss.h"
#include "run/bosses/Boss.h"
#include "run/bosses/behaviours/BossAttack.h"

// Test fixture with the whole game, in a run that is led to bosses.
class BossFixture : public PlayedGameTest {
protected:
    using Phase = BossBattleSystem::Phase::Types;

    [[nodiscard]] bool StartRun(int seed = 1) { return Install(seed) && PressPlay() && CrossStartLine(); }
    [[nodiscard]] bool CrossStartLine() {
        return RunUntil([] { return Zolt::Tracker() && Zolt::Tracker()->PastStartLine(); });
    }
    // Sends the runner to a boss and waits until he has landed on the boss's track.
    [[nodiscard]] bool MeetBoss() {
        SpringToBoss();
        const bool landed = RunUntilEvent("OnSpringEnd", 20);
        return landed && BossBattleSystem::BattleInProgress();
    }
    static bool IsIn(Phase phase) {
        return BossBattleSystem::CurrentPhase() && BossBattleSystem::CurrentPhase()->type == phase;
    }
    // Runs without any touch until the condition holds. The runner can't die meanwhile.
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
    // Lets the autopilot play until the runner has landed after the battle, or is dead.
    [[nodiscard]] bool Fight() {
        const int landings = m_events->Count("OnSpringEnd");
        return FlyUntil([&] { return Zolt::Tracker()->IsDead() || m_events->Count("OnSpringEnd") > landings; }, 90);
    }
    static PooledList<Ref<Object>> Thrown() { return Boss::GetInstance()->Weapons()->HandedOut(); }
    static float Ahead(const Object& object) { return Zolt::Transform()->ToLocal(object.Position()).z; }
};
