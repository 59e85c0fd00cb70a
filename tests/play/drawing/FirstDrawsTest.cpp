#include "engine/graphics/renderers/Painter.h"
#include "engine/profiling/EngineCounters.h"
#include "play/OpenScreen.h"
#include "play/PlayedGameTest.h"
#include "play/SpringToBoss.h"
#include "shell/stacks/DialogRoot.h"

namespace {

// A graphics driver compiles a shader at its first draw, which can stop the game for several frames. So everything in
// pages and runs must be drawn once during the boot. Add what this test lists to ShaderVariantCollection.yaml.
class FirstDrawsTest : public PlayedGameTest {
protected:
    [[nodiscard]] bool BootDrawn(int seed) {
        constexpr int framesOfWarmingUp = 60;
        LaunchNew(seed, {"--size", "180x320", "--set", "start-level=30"});
        m_recorder.emplace(EngineCounters::Find(CounterCategory::Render, "Shader.FirstDraw"), 1).Start();
        for (int i = 0; i < framesOfWarmingUp; ++i) TakePicture();
        if (!ReachMenu()) return false;
        TakePicture();
        m_knownStates = Shared<Painter>().ColdStates().size();
        return m_knownStates > 0; // never 0, because the title screen is drawn before the shaders are prepared
    }
    // Takes pictures of a screen while it appears, and after that.
    void DrawOpenScreen(int pictures = 2) {
        for (int i = 0; i < pictures; ++i) {
            RunSeconds(0.4);
            TakePicture();
        }
    }
    void ExpectNoneCold() const {
        const auto cold = Shared<Painter>().ColdStates().subspan(m_knownStates);
        EXPECT_THAT(std::vector<std::string>(cold.begin(), cold.end()), testing::IsEmpty());
    }

private:
    std::optional<CounterRecorder> m_recorder;
    std::size_t m_knownStates = 0;
};

}

TEST_F(FirstDrawsTest, OfAllPagesAndOverlaysAreWarm) {
    ASSERT_TRUE(BootDrawn(1));
    for (const Ref<KanvuRoot>& screen : AllScreens()) {
        if (screen.As<DialogRoot>()) continue;
        OpenScreen(screen);
        DrawOpenScreen();
    }
    ExpectNoneCold();
}

TEST_F(FirstDrawsTest, OfARunWithABossAndItsResultsAreWarm) {
    constexpr int framesBetweenPictures = 10;
    ASSERT_TRUE(BootDrawn(1) && PressPlay());
    int frame = 0;
    const auto drawUntil = [&](std::string_view event) {
        return FlyUntil(
            [&] {
                if (++frame % framesBetweenPictures == 0) TakePicture();
                return m_events->Has(event);
            },
            180);
    };
    EXPECT_TRUE(drawUntil("OnEnemyKilled"));
    SpringToBoss();
    EXPECT_TRUE(drawUntil("OnBossHit"));
    m_hand.Save("first-draws", 1);
    EXPECT_TRUE(Die() && ReachPage(MenuEnums::menu_animal_screen, 20));
    DrawOpenScreen(/*pictures=*/10); // the page counts the animals one after the other, so it needs more pictures
    EXPECT_TRUE(PassTheAnimals());
    DrawOpenScreen();
    ExpectNoneCold();
}

// The gallery shows all portraits at once, so their textures must be uploaded earlier. The test measures the second
// visit, because the first one still uploads new glyphs.
TEST_F(FirstDrawsTest, OfTheGalleryFindItsPortraitsReady) {
    constexpr int framesOfPreparing = 60, framesOfOpening = 40;
    ASSERT_TRUE(BootDrawn(1));
    CounterRecorder uploads(EngineCounters::Find(CounterCategory::Render, "Texture.Upload"), framesOfOpening);
    for (const bool isSecondVisit : {false, true}) {
        ASSERT_TRUE(Tap("HeroesButton") && ReachPage(MenuEnums::menu_character_screen));
        for (int i = 0; i < framesOfPreparing; ++i) TakePicture();
        if (isSecondVisit) uploads.Start();
        ASSERT_TRUE(Tap("GalleryButton"));
        for (int i = 0; i < framesOfOpening; ++i) TakePicture();
        MenuStack::MoveToPage(MenuEnums::menu_main);
        ASSERT_TRUE(ReachPage(MenuEnums::menu_main));
    }
    EXPECT_EQ(std::ranges::count(uploads.Samples(), 0), framesOfOpening);
}
