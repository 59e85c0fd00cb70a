#pragma once

#include "common/events/EventDispatch.h"
#include <optional>
#include <string_view>

// Functions that the animation clips of set pieces and bosses call, for example to slow game time or to shake the
// camera.
class AnimationFunctions : public Component {
public:
    void GenerateEvent(std::string_view eventName);
    void AlterTimeScale(float scale, float duration) { StartRoutine(DoAlterScale(scale, duration)); }
    void WobbleCamera(float intensity);
    void FreezeGameIntro(float duration);
    void FreezeGameOutro(float duration);

protected:
    // Stopping the routines returns game time to normal.
    void OnDisable() override { StopRoutines(); }

private:
    static Routine DoAlterScale(float scale, float duration);
    static Routine DoFreezeGameAndTriggerHUD(float duration, EventName startEvent, EventName endEvent);
    static Routine TriggerEventWait(float waitTime, EventName eventName, std::optional<float> parameter = {});

    DESCRIBE(AnimationFunctions, Component, GenerateEvent, AlterTimeScale, WobbleCamera, FreezeGameIntro,
             FreezeGameOutro)
};
