/*
 * Fires bursts of reward icons in a booted game and counts the icons, the callbacks and the time
 * until a kind stops animating. Exact counts are checked on a system with default settings that
 * replaces the game's own, while cards and celebration effects use the game's content. Because the
 * system is a single shared instance, callbacks and destinations have to be set after the
 * replacement, not before it.
 */
#include "progress/rewards/RewardParticleSystem.h"
#include "engine/scene/NamedMember.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "menus/rewards/MenuRewardParticleEffect.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "run/effects/ParticlePlayer.h"
#include "support/BootedGameTest.h"
#include "support/FlowText.h"

namespace {

using Kind = RewardParticleType;
constexpr Kind banking = Kind::GoldRingBanking;

// Unsubscribes from within the landing callback, so the system has to cope with a list that
// shrinks while it is being called. With two counters, the second must still hear of the landing
// after the first has left.
struct Counter : Tracked {
    void OnStart(Kind, float) { ++starts; }
    void OnLanding(Kind kind, float) {
        ++landings;
        stillAnimating = RewardParticleSystem::AnimatingParticle(kind);
        RewardParticleSystem::Instance()->RemoveTargetParticleCallback(kind, Bind<&Counter::OnLanding>(this));
    }
    int starts = 0, landings = 0;
    bool stillAnimating = false;
};

class RewardParticleSystemTest : public BootedGameTest {
protected:
    void SetUp() override { ASSERT_TRUE(Boot()); }
    static RewardParticleSystem& Rewards() { return *RewardParticleSystem::Instance(); }
    static std::size_t Icons() { return Rewards().GetObject().FindAllBelow<Image>().size(); }

    // Replaces the game's RewardParticleSystem by one with default settings, so that the test doesn't depend on
    // content.
    static void UseUntunedSystem() {
        // The old instance goes first, since Rewards() has to find the new one afterwards. The new
        // object stays inactive until its canvas group and icon template are written.
        Rewards().DestroyInstance();
        Object& object = Object::Make("Rewards");
        object.SetActive(false);
        object.Add<Canvas>();
        auto& system =
            AddAuthored<RewardParticleSystem>(object, "{ particles: [{}, {}, {}, {}, {}, { pooled: true }] }");
        NamedMember(system, "m_canvasGroup").Write(object.Add<CanvasGroup>());
        NamedMember(system, "m_particleTemplate").Write(Object::Make("Icon", object).Add<Image>().GetObject());
        object.SetActive(true);
        system.SetParticleDestinationFromLocalPosition(banking, {0, 600});
    }
};

TEST_F(RewardParticleSystemTest, ABurstReportsItsStartAndOneLandingToEverybody) {
    UseUntunedSystem();
    Counter counters[2];
    for (Counter& counter : counters) {
        Rewards().AddStartParticleCallback(banking, Bind<&Counter::OnStart>(&counter));
        Rewards().AddTargetParticleCallback(banking, Bind<&Counter::OnLanding>(&counter));
    }
    Rewards().AnimateParticles(banking, 111);
    EXPECT_EQ(Icons(), 7);
    // The burst is still in flight after 1.5 seconds and gone by 1.7. As a counter leaves at its
    // first landing, stillAnimating being false shows that this first call came at the end of the
    // burst, not with the first of the 7 icons.
    RunSeconds(1.5);
    EXPECT_TRUE(Rewards().AnimatingParticle(banking));
    RunSeconds(0.2);
    EXPECT_EQ(Icons(), 0);
    for (const Counter& counter : counters) {
        EXPECT_EQ(counter.starts, 1);
        EXPECT_EQ(counter.landings, 1);
        EXPECT_FALSE(counter.stillAnimating);
    }
}

TEST_F(RewardParticleSystemTest, AKindAnimatesOnlyWhileItsIconsFly) {
    // Cards give one icon per unit here, while large amounts stop at 50: 500 and 9000 rings look
    // the same. The card case comes before the system is replaced.
    const struct {
        Kind kind;
        int amount;
        std::size_t icons;
    } cases[] = {
        {Kind::CardCommon, 3, 3}, {Kind::Invalid, 5, 0}, {banking, 0, 0}, {banking, 500, 50}, {banking, 9000, 50}};
    for (const auto& [kind, amount, icons] : cases) {
        SCOPED_TRACE(amount);
        if (kind == banking) UseUntunedSystem();
        Rewards().AnimateParticles(kind, amount);
        RunFrames(1);
        EXPECT_EQ(kind == Kind::CardCommon ? Rewards().GetObject().FindAllBelow<CharacterCardImageLoader>().size()
                                           : Icons(),
                  icons);
        EXPECT_EQ(Rewards().AnimatingParticle(kind), icons > 0);

        Rewards().DespawnAllParticles();
        RunFrames(1);
        EXPECT_EQ(Icons(), 0);
        EXPECT_FALSE(Rewards().AnimatingParticle(kind));
    }
}

TEST_F(RewardParticleSystemTest, EveryStyleOfCelebrationHasItsEffect) {
    using Style = MenuRewardParticleEffect::ParticleStyle;
    for (const auto& style : EnumerationOf<Style>().Members())
        EXPECT_TRUE(ParticlePlayer::GetParticleSystem(MenuRewardParticleEffect::ParticleName(Style(style.value))))
            << style.name;

    Object::Make("Prize").Add<MenuRewardParticleEffect>();
    for (const Kind kind : {Kind::XP, Kind::GoldRing, Kind::Prismor, Kind::Hearts, Kind::Gems, Kind::CardEpic}) {
        // Spreads the bursts over the picture: odd kinds start at x = 250, even ones at -250, each
        // 130 lower than the kind before.
        Rewards().SetParticleSourceFromUIPosition(kind, {int(kind) % 2 * 500 - 250, 600 - int(kind) * 130, 0});
        Rewards().AnimateParticles(kind, 5);
    }
    ParticlePlayer::Play("NewRankUp");
    RunSeconds(0.35);
    EXPECT_TRUE(Scene::FindByName("WoF_Get(Clone)")->Get<ParticleEffect>().IsPlaying());
    SavePicture("rewards");
}

}
