#include "run/track/pacing/TimeScaler.h"

REGISTER_TYPE(TimeScaler);

namespace {

constexpr float slowestMovingScale = 0.1f, maxSystemScale = 3;

}

void TimeScaler::SetTimeScale() {
    const Factors& factors = Shared<Factors>();
    Clock::SetScale(factors.system * factors.user * factors.gameplay * factors.bulletTime * factors.bossIntro);
    if (Clock::Scale() > 0) Clock::SetFixedStep(factors.fixedStep * Clock::Scale());
}

void TimeScaler::IncreaseTimeScale() {
    float& scale = Shared<Factors>().system;
    scale = Clamp(scale * 2, slowestMovingScale, maxSystemScale);
}

void TimeScaler::DecreaseTimeScale() {
    float& scale = Shared<Factors>().system;
    scale = scale > slowestMovingScale ? scale / 2 : 0;
}
