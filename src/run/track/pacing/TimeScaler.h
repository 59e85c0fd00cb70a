#pragma once
#include "core/Engine.h"

// Sets the speed of game time in every frame, as the product of several factors, for example for pauses and slow
// motion. Lives in the game scene.
class TimeScaler : public Component {
public:
    // A factor for the speed of game time: 0 while a menu or a dialog pauses the game, and less than 1 while the
    // tutorial slows the game down.
    static float Scale() { return Shared<Factors>().user; }
    static void SetScale(float scale) { Shared<Factors>().user = scale; }
    // Sets the time factor for the slow motion while the player aims an attack.
    static void SetGameplayScale(float scale) { Shared<Factors>().gameplay = scale; }
    static void SetBulletTimeScale(float scale) { Shared<Factors>().bulletTime = scale; }
    static void SetBossIntroTimeScale(float scale) { Shared<Factors>().bossIntro = scale; }
    // Sets the length of a physics step at normal game speed. The default comes from the WorldSettings.
    static void SetFixedTimeScale(float seconds) { Shared<Factors>().fixedStep = seconds; }

    // Applies a change of the game's speed at once. Without this call, the change takes effect in the next frame.
    static void SetTimeScale();

    // For developers: doubles the speed of the game, but never to more than three times the normal speed.
    static void IncreaseTimeScale();
    // For developers: halves the speed of the game. If it is already below a tenth of the normal speed, stops the game.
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
