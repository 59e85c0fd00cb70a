/*
 * Places a distance sign ahead of its spawn point, fits the text size to the number of digits and
 * bobs the sign along a curve.
 */
#include "run/track/objects/DistanceTV.h"
#include "common/localisation/StringTable.h"

REGISTER_TYPE(DistanceTV);

namespace {

constexpr float distanceAhead = 3, bobSpeed = 1.5f;

}

void DistanceTV::Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) {
    SpawnableObject::Place(onDestroy, track, spline);
    GetObject().SetPosition(GetObject().Position() + GetObject().Forward() * distanceAhead);
    m_bobTimer = Random::Value() * BobTurningTime();
    // Nothing has been added for the new placement yet, so the first update adds the whole height.
    m_bobHeight = 0;
}

void DistanceTV::SetDistanceValue(int distance) {
    const std::string digits = std::to_string(distance);
    m_distanceText->SetText(StringTable::Format("RESULTS_METRES"_text, digits));
    m_distanceText->SetCharacterSize(CharacterSizeFor(digits.size()));
}

float DistanceTV::CharacterSizeFor(std::size_t digits) const {
    const std::array sizes{m_defaultCharacterSize, m_4DigitsCharacterSize, m_5DigitsCharacterSize,
                           m_6DigitsCharacterSize, m_moreThan6DigitsCharacterSize};
    // Up to 3 digits give index 0, 5 digits index 2, and 7 or more index 4.
    return sizes[std::clamp<std::size_t>(digits, 3, 7) - 3];
}

// Moves the sign up and down. Adds only the change since the last frame, because the sign also moves with its parent
// object.
void DistanceTV::OnUpdate() {
    const float turn = BobTurningTime();
    if (turn <= 0) return;
    m_bobTimer = std::fmod(m_bobTimer + Clock::FrameTime() * bobSpeed, 2 * turn);
    // Mirrors the timer at the end of the curve: with turn = 2, a timer of 3 evaluates the curve
    // at 1.
    const float height = m_verticalBob.Evaluate(turn - std::abs(m_bobTimer - turn));
    GetObject().SetPosition(GetObject().Position() + Direction::up * (height - std::exchange(m_bobHeight, height)));
}
