/*
 * Checks how many effects may play at once: 20 important ones and, counted separately, 15 others.
 * Places are freed by effects that end and by unloading the character.
 */
#include "run/effects/ParticlePlayer.h"
#include "common/events/EventDispatch.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

namespace {

using Important = ParticlePlayer::Important;

class ParticlePlayerTest : public CoreTest {
protected:
    ParticlePlayerTest() {
        Make<ParticlePlayer>();
        RunFrames(1);
    }

    // Asks for this number of new effects, and returns how many of them play.
    int AskFor(int count, Important important) {
        int playing = 0;
        for (int i = 0; i < count; ++i) {
            m_last = AddAuthored<ParticleEffect>(Object::Make("Effect"), "{ duration: 0.1, burst: 1, life: 0.3 }");
            ParticlePlayer::Play(m_last, important);
            playing += m_last->IsPlaying();
        }
        return playing;
    }

    Ref<ParticleEffect> m_last;
};

TEST_F(ParticlePlayerTest, PlaysOnlySoManyAtOnce) {
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(AskFor(25, Important::Yes), 20);
        EXPECT_EQ(AskFor(25, Important::No), 15);
        // Each particle lives 0.3 seconds, so after 0.35 the second round finds the places free
        // again.
        RunSeconds(0.35);
    }
}

TEST_F(ParticlePlayerTest, ARestartedEffectTakesNoSecondPlace) {
    AskFor(1, Important::Yes);
    for (int i = 0; i < 25; ++i) ParticlePlayer::Play(m_last, Important::Yes);
    // The 25 restarts hold one place together, which leaves 20 - 1 = 19.
    EXPECT_EQ(AskFor(25, Important::Yes), 19);
}

TEST_F(ParticlePlayerTest, UnloadingTheCharacterEndsAllEffectsAlsoWhenSomeAreGone) {
    AskFor(1, Important::No);
    // Leaves a destroyed effect among the known ones, which the unloading must step over before it
    // stops the rest.
    m_last->GetObject().DestroyNow();
    AskFor(14, Important::No);
    EventDispatch::GenerateEvent("CharacterUnloadStart");
    EXPECT_FALSE(m_last->GetObject().Active());
    EXPECT_EQ(AskFor(15, Important::No), 15);
}

}
