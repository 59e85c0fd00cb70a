/*
 * Corrects the object's roll gradually, frame by frame.
 */
#include "spare/common/ui/ornaments/VriskParticleTwizzler.h"

REGISTER_TYPE(VriskParticleTwizzler);

void VriskParticleTwizzler::OnUpdate() {
    constexpr float degreesASecond = 200;
    Object& object = GetObject();
    // The speed falls with the tilt: with Right().y at 0.5 it is 100 degrees a second, and at 0
    // the object rests.
    const float roll = -degreesASecond * object.Right().y * Clock::FrameTime();
    object.SetLocalRotation(Normalised(object.LocalRotation() * FromAxisAngle(object.Forward(), roll)));
}
