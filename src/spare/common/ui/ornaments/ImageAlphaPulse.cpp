/*
 * Derives each image's alpha from a sine of the game time. Each enabling draws a new random
 * addition to the speeds.
 */
#include "spare/common/ui/ornaments/ImageAlphaPulse.h"
#include "engine/maths/CosmeticChance.h"
#include "engine/ui/Image.h"
#include <cmath>

REGISTER_TYPE(ImageAlphaPulse);

void ImageAlphaPulse::OnEnable() {
    for (ImageToAnimate& image : m_animatedImages)
        image.m_speedTotal = image.m_pulseSpeed + CosmeticChance().NextFloat(0, image.m_maxRandomOffset);
}

void ImageAlphaPulse::OnUpdate() {
    // The absolute value keeps alpha between 0 and 1 and halves the period: at a speed of 1, a
    // pulse lasts about 3.14 seconds.
    for (const ImageToAnimate& image : m_animatedImages)
        image.m_animatedImage->SetAlpha(std::abs(std::sin(Clock::Time() * image.m_speedTotal + image.m_startAlpha)));
}
