#include "common/saves/PropertyStore.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "play/SavedPlayer.h"
#include "progress/characters/Carousel.h"
#include "progress/zones/SelectedZone.h"
#include "run/bosses/BossFixture.h"
#include "shell/stacks/DialogStack.h"

// Makes the picture of the README: six moments of real play, which end with a beaten boss. Writes pictures/game.png
// beside the test program. Copy it to docs when the game looks different.
namespace {

constexpr int width = 310, height = 555, gap = 12, corner = 20, moments = 6;
constexpr int samples = 2; // per pixel, in width and in height

class GamePictureTest : public BossFixture {
protected:
    // Starts the game of a player after a month, in this zone and at this time of day.
    [[nodiscard]] bool Visit(std::string_view timeOfDay, TrackZone zone, const char* hero) {
        std::vector<std::string> options = SavedPlayer(30);
        options.insert(options.end(), {"--size", fmt::format("{}x{}", width * samples, height * samples), "--set",
                                       fmt::format("time-of-day={}", timeOfDay)});
        if (!Boot(options)) return false;
        SelectedZone::Instance()->MoveTo(zone);
        Carousel::SetFrontCharacterID(hero);
        PropertyStore::SaveDelayed();
        RunSeconds(1);
        // Starts the game again, because the track behind the menu is still that of the old zone.
        if (!Boot(options)) return false;
        RunSeconds(6); // until the toasts have gone
        while (DialogStack::IsDialogShown()) DialogStack::HideDialog();
        return true;
    }
    [[nodiscard]] bool Run() {
        if (!PressPlay() || !CrossStartLine()) return false;
        Zolt::Tracker()->SetInvulnerable(true);
        return true;
    }

    // Adds the current frame to the right of the other pictures.
    void Add() {
        const Picture shot = TakePicture();
        const int left = m_count++ * (width + gap);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                glm::ivec3 sum(0);
                for (int i = 0; i < samples * samples; ++i) {
                    const auto& sample = shot.At(x * samples + i % samples, y * samples + i / samples);
                    sum += glm::ivec3(sample.r, sample.g, sample.b);
                }
                sum /= samples * samples;
                m_sheet.At(left + x, y) = {std::uint8_t(sum.r), std::uint8_t(sum.g), std::uint8_t(sum.b), Cover(x, y)};
            }
    }
    // Returns the opacity of a pixel. The picture has rounded corners.
    static std::uint8_t Cover(int x, int y) {
        const Vector2 size(width, height), point(float(x) + 0.5f, float(y) + 0.5f);
        const Vector2 beyond = glm::max(glm::abs(point - size / 2.0f) - (size / 2.0f - float(corner)), 0.0f);
        return std::uint8_t(255 * Clamp01(corner + 0.5f - Length(beyond)));
    }

    Picture m_sheet = Picture::Filled(moments * (width + gap) - gap, height, {0, 0, 0, 0});
    int m_count = 0;
};

}

TEST_F(GamePictureTest, EndsWithABeatenBoss) {
    const auto isClose = [](Ref<Object> missile) { return Ahead(*missile) > 2 && Ahead(*missile) < 9; };
    ASSERT_TRUE(Visit("day", TrackZone::Saltmere, "Zolt"));
    Add();
    ASSERT_TRUE(Visit("day", TrackZone::Beach, "Lottle") && Run() && FlyUntilEvent("OnVriskMeterFilled"));
    RunSeconds(0.8);
    Add();
    ASSERT_TRUE(Visit("night", TrackZone::Cloudspire, "Zolt") && Run());
    RunSeconds(4);
    Add();
    ASSERT_TRUE(Visit("day", TrackZone::Temple, "Zolt") && Tap("BuildButton") && ReachPage(MenuEnums::menu_builder));
    RunSeconds(3);
    Add();
    ASSERT_TRUE(Visit("sunset", TrackZone::Saltmere, "Zolt") && Run() && MeetBoss());
    ASSERT_TRUE(FlyUntil([&] { return std::ranges::any_of(Thrown(), isClose); }, 60));
    Add();
    ASSERT_TRUE(FlyUntil([this] { return m_events->Count("OnBossHit") == 3; }, 60));
    RunSeconds(1.6);
    Add();
    const std::string path = Paths::Join(Paths::Folder(Folders::Package()), "pictures/game.png");
    EXPECT_TRUE(Files::Write(path, m_sheet.ToPng()));
}
