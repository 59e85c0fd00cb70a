#pragma once

#include <optional>
#include <string_view>

#include "common/events/EventDispatch.h"

// Receives the clip events of a run's set pieces and bosses: raises named events, slows or freezes game time and shakes
// the camera. What it has done to the time is undone when it is switched off.
class AnimationFunctions : public Component {
public:
    void GenerateEvent(std::string_view eventName);
    void AlterTimeScale(float scale, float duration) { StartRoutine(DoAlterScale(scale, duration)); }
    void WobbleCamera(float intensity);
    void FreezeGameIntro(float duration);
    void FreezeGameOutro(float duration);

protected:
    void OnDisable() override { StopRoutines(); }

private:
    static Routine DoAlterScale(float scale, float duration);
    static Routine DoFreezeGameAndTriggerHUD(float duration, EventName startEvent, EventName endEvent);
    static Routine TriggerEventWait(float waitTime, EventName eventName, std::optional<float> parameter = {});

    DESCRIBE(AnimationFunctions, Component, GenerateEvent, AlterTimeScale, WobbleCamera, FreezeGameIntro,
             FreezeGameOutro)
};
