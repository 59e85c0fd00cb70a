#pragma once
#include "core/Engine.h"

// Multiplies everybody's wishes for slow motion into the clock's scale, in every frame. The factors can be set without
// it; one of these lives in the game scene to apply them.
class TimeScaler : public Component {
public:
    // For pauses, dialogs and the runner's slowing down.
    static float Scale() { return Shared<Factors>().user; }
    static void SetScale(float scale) { Shared<Factors>().user = scale; }
    static void SetGameplayScale(float scale) { Shared<Factors>().gameplay = scale; } // while an attack is aimed
    static void SetBulletTimeScale(float scale) { Shared<Factors>().bulletTime = scale; }
    static void SetBossIntroTimeScale(float scale) { Shared<Factors>().bossIntro = scale; }
    // The fixed step at full speed, if not that of the world's settings.
    static void SetFixedTimeScale(float seconds) { Shared<Factors>().fixedStep = seconds; }

    // Applies them now.
    static void SetTimeScale();

    // For developers: twice and half as fast, between a standstill and three times the speed.
    static void IncreaseTimeScale();
    static void DecreaseTimeScale();
    static void ResetTimeScale() { Shared<Factors>().system = 1; }

protected:
    void OnStart() override { SetTimeScale(); }
    void OnUpdate() override { SetTimeScale(); }

private:
    struct Factors {
        float system = 1, user = 1, gameplay = 1, bulletTime = 1, bossIntro = 1;
        float fixedStep = Shared<WorldSettings>().fixedStep;
    };

    DESCRIBE(TimeScaler, Component)
};
