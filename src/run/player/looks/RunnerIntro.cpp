#include "run/player/looks/RunnerIntro.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/looks/ZoltAudioControl.h"

namespace {

constexpr Vector3 behindCamera{0, 0, -48};

}

void RunnerIntro::Begin() {
    End();
    const Ref<Object> body = Zolt::MeshTransform();
    if (!body) return;
    m_bodysPlace = body->LocalPosition();
    body->SetLocalPosition(behindCamera);
}

void RunnerIntro::Update(float shareOfFirstLane) {
    if (!m_bodysPlace) return;
    const ZoltHandling& handling = *Zolt::Handling();
    if (!handling.PreRunInProgress()) return End();

    const float progress = shareOfFirstLane / handling.PercentDistanceZoltEnters();
    const float arrival = handling.ZoltIntroMovementCurve().Evaluate(progress);
    Zolt::MeshTransform()->SetLocalPosition(Lerp(behindCamera, *m_bodysPlace, arrival));

    ZoltAudioControl& audio = *Zolt::AudioControl();
    audio.SetSprintAudioVolume(handling.ZoltIntroAudioCurve().Evaluate(progress));
    audio.SetSprintAudioFrequencyMultiplier(
        audio.PlayFootstepsOn() == ZoltAudioControl::PlayFootstepOnType::Always ? 1 : 0);
}

void RunnerIntro::End() {
    if (const auto place = std::exchange(m_bodysPlace, {})) Zolt::MeshTransform()->SetLocalPosition(*place);
}
