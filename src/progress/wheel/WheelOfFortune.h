#pragma once
#include "progress/wheel/WheelPrize.h"

// One visit of the player to the wheel of fortune: the prizes on the wheel, and the spins. The page that shows the
// wheel calls this class.
class WheelOfFortune {
public:
    enum class Payment { Free, Video, StarRings };
    struct Win {
        int segment;
        WheelPrize prize, next; // `next`: what the segment shows afterwards
    };

    static constexpr std::string_view SpinStoreID = "wheel_spin"; // store entry of a spin paid with star rings

    // Returns Free or Video if the next spin costs nothing. Returns nullopt if it costs star rings.
    static std::optional<Payment> SpinInHand();

    // Puts the prizes on the wheel. All visits on the same day show the same prizes, until the player spins the wheel.
    void Open();
    void Leave() const;
    // Spins the wheel, gives and saves the prize, and puts a new prize in its place.
    Win Spin(Payment payment);

private:
    int m_deltaSeed = 0;
    bool m_spun = false;
};
