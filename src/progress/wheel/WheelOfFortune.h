#pragma once
#include "progress/wheel/WheelPrize.h"

// A visit to the wheel of fortune: all of it but the show, which is the page's. Prizes and chances are the affair of
// the WheelOfFortuneRewards, free spins that of the WheelOfFortuneSettings.
class WheelOfFortune {
public:
    enum class Payment { Free, Video, StarRings };
    struct Win {
        int segment;
        WheelPrize prize;
    };

    static constexpr std::string_view SpinStoreID = "wheel_spin"; // sells a spin for star rings

    // How the next spin is paid for, unless it takes star rings.
    static std::optional<Payment> SpinInHand();

    // All day the player finds the same prizes, until he leaves a wheel that he has spun.
    void Open();
    void Leave() const;
    // Gives and saves the prize, and puts the next in its place. `price`: the star rings that were paid, for analytics.
    Win Spin(Payment payment, int price = 0);

private:
    int m_deltaSeed = 0;
    bool m_spun = false;
};
