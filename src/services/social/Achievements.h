#pragma once
#include "core/systems/HasInstance.h"
#include "services/social/SocialPlatformApi.h"

// The platform's record of each achievement, which the AchievementTracker keeps up to date whether or not anybody is
// signed in. The Community owns it.
class Achievements : public Tracked, public HasInstance<Achievements> {
public:
    ENUMERATION(Types, FirstSteps, RingKeeper, FullyTuned, GrombosStomp, PomellsPurse, HighFlyer, PocketsFull,
                GoodStretch, Volunteer, Reliable, Legend, LongHaul, OneOfUs, Hoarder, Marathon, GoldenCatch,
                GrandFinale, SpringFever, ChainReaction, OnARoll, NightWalker, NoctensNight, PyrrasTreasure,
                PyrrasBlaze, FrellsJourney, FrellsSprint, WellPacked, BoosterFan, Globetrotter, SkyHigh, NeverTired,
                Pilgrim, Beachcomber, TallixsGold, TallixsStride, RusaltsStreak, RusaltsBounce, LumsysCatch, LumsysKit,
                SkivosTrail, SkivosChain)
    static constexpr int Count = int(Types::SkivosChain) + 1;

    Achievements();

    // With the platform: "zqAchievement1" for the first.
    static std::string PlatformID(Types type) { return fmt::format("zqAchievement{}", int(type) + 1); }
    static const SocialAchievement* FindAchievement(Types type, std::span<const SocialAchievement> records);

    // True if it is complete now. One that is complete stays so.
    static bool TryAwardAchievement(Types type, float percent);
    static float PercentCompleted(Types type);

    // Takes the platform's records in place of its own. A call during a load starts one more after it.
    void LoadAchievements();

private:
    void OnAchievementsLoaded(std::span<const SocialAchievement> records);
    void Event_RequestAchievementDisplay() { SocialPlatformApi::Active().ShowAchievementsUI(); }

    std::array<SocialAchievement, Count> m_achievements;
    bool m_isLoading = false, m_hasPendingRequest = false;
};
