#pragma once
#include "core/Engine.h"

// The achievements of the platform's game services.
// Stand-in: their progress is kept for the session, and no platform hears of it.
class Achievements {
public:
    ENUMERATION(Types, FirstSteps, RingKeeper, FullyTuned, GrombosStomp, PomellsPurse, HighFlyer, PocketsFull,
                GoodStretch, Volunteer, Reliable, Legend, LongHaul, OneOfUs, Hoarder, Marathon, GoldenCatch,
                GrandFinale, SpringFever, ChainReaction, OnARoll, NightWalker, NoctensNight, PyrrasTreasure,
                PyrrasBlaze, FrellsJourney, FrellsSprint, WellPacked, BoosterFan, Globetrotter, SkyHigh, NeverTired,
                Pilgrim, Beachcomber, TallixsGold, TallixsStride, RusaltsStreak, RusaltsBounce, LumsysCatch, LumsysKit,
                SkivosTrail, SkivosChain)
    static constexpr int Count = int(Types::SkivosChain) + 1;

    // True if it is complete now. One that is complete stays so.
    static bool TryAwardAchievement(Types id, float percent) {
        float& known = Shared<Achievements>().m_percents.at(int(id));
        if (known < 100) known = percent;
        return known >= 100;
    }
    static float PercentCompleted(Types id) { return Shared<Achievements>().m_percents.at(int(id)); }

private:
    std::array<float, Count> m_percents{};
};
