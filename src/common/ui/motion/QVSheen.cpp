#include "common/ui/motion/QVSheen.h"
#include "common/ui/effects/QVUIEffectManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include <array>
#include <utility>

REGISTER_TYPE(QVSheen);
DOWNLOADABLE(QVSheen, StartSheen, StopSheen);

void QVSheen::OnEnable() {
    Place(0);
    if (m_onEnable) StartSheen();
}

void QVSheen::StartSheen(bool activateFirst) {
    if (activateFirst) GetObject().SetActive(true);
    StopRoutine(m_sweep); // a sweep may be running already, for example if OnEnable has started it
    if (GetObject().Active()) m_sweep = StartRoutine(Sweep());
}

void QVSheen::StopSheen() {
    if (!m_sweep) return;
    StopRoutine(std::exchange(m_sweep, {}));
    Place(0);
    if (m_disableOnFinish) GetObject().SetActive(false);
}

Routine QVSheen::Sweep() {
    Place(0);
    co_await Seconds(m_delay);
    OnShineStarted();
    for (float share = 0; share < 1; share += Clock::FrameTime() * m_shineSpeed) {
        Place(m_shineCurve.Evaluate(share * QVUIEffectManager::GetCurveEndTime(m_shineCurve)));
        co_await NextFrame();
    }
    const Ref<Running> finished = m_sweep;
    OnShineFinished();
    // `finished` is the sweep that has just ended. Don't stop a newer sweep, which OnShineFinished may have started.
    if (m_sweep == finished) StopSheen();
}

// Places the highlight between the start corner (0) and the end corner (1) of the image.
void QVSheen::Place(float share) {
    const std::array<Vector3, 4> corners = m_sheenMask->GetRectangle().WorldCorners();
    m_sheenTarget->GetObject().SetPosition(Lerp(corners[int(m_startCorner)], corners[int(m_endCorner)], share));
}
