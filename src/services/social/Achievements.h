#pragma once
#include "core/systems/HasInstance.h"
#include "services/social/SocialPlatformApi.h"

// Progress of the achievements, in the form that the platform's game services use. The AchievementTracker updates it
// even if nobody is signed in. Owned by the class Community.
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

    // Returns the achievement's id in the platform's game services: "zqAchievement1" for the first.
    static std::string PlatformID(Types type) { return fmt::format("zqAchievement{}", int(type) + 1); }
    static const SocialAchievement* FindAchievement(Types type, std::span<const SocialAchievement> records);

    // Sets the progress, and returns true if the achievement is complete. A complete achievement stays complete.
    static bool TryAwardAchievement(Types type, float percent);
    static float PercentCompleted(Types type);

    // Loads the progress of the achievements from the platform's game services. If a load is already running, starts
    // another one after it.
    void LoadAchievements();

private:
    void OnAchievementsLoaded(std::span<const SocialAchievement> records);
    void Event_RequestAchievementDisplay() { SocialPlatformApi::Active().ShowAchievementsUI(); }

    std::array<SocialAchievement, Count> m_achievements;
    bool m_isLoading = false, m_hasPendingRequest = false;
};
