/*
 * Checks what the Device and Window classes do towards the system: opening addresses, keeping an
 * identifier, granting permissions, naming languages and drawing a picture on request. Each test
 * starts from the fresh world of WorldTest, and some call Restart to see what outlasts a run.
 */
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/WorldTest.h"
#include <filesystem>

using namespace engine;

namespace {

using DeviceTest = WorldTest;

// Web and mail addresses open, and so do files within the data folder. Other schemes, plain
// options and addresses with a line break are refused.
TEST_F(DeviceTest, OpensOnlyHarmlessAddresses) {
    const std::string data = Folders::Data();
    Files::Write(data + "/terms.html", "").value();
    // A link within the data folder that leads out of it. The address "/out/hosts" looks as if it
    // lay inside, so the path has to be resolved before it is compared.
    std::filesystem::create_directory_symlink("/etc", data + "/out");
    const std::pair<std::string, bool> cases[] = {
        {"https://example.com/a?b", true},
        {"mailto:help@example.com", true},
        {"file://" + data + "/terms.html", true},
        {"file://" + data + "/../elsewhere", false},
        {"file://" + data + "/out/hosts", false},
        {data + "-beside/terms.html", false},
        {"file:///etc/hosts", false},
        {"javascript:alert(1)", false},
        {"--help", false},
        {"https://example.com/\nmore", false},
    };
    for (const auto& [address, opens] : cases) EXPECT_EQ(Device::OpenAddress(address).has_value(), opens) << address;
    // Only the three accepted addresses are recorded; a refused one leaves no trace.
    EXPECT_EQ(Device::OpenedAddresses().size(), 3u);
}

// The identifier outlasts a restart because it lies in the data folder. With another folder, a new
// one is made.
TEST_F(DeviceTest, KeepsItsIdentifierWithTheData) {
    const std::string first = Device::Identifier();
    Restart();
    EXPECT_EQ(Device::Identifier(), first);

    const TemporaryFolder other;
    Folders::SetData(other.Path());
    Restart();
    EXPECT_NE(Device::Identifier(), first);
}

// The answer comes a frame later even here, so code that reads it right after asking sees no
// permission yet.
TEST_F(DeviceTest, GrantsAPermissionInTheNextFrame) {
    Device::AskPermission("notifications");
    EXPECT_FALSE(Device::HasPermission("notifications"));
    RunFrames(1);
    EXPECT_TRUE(Device::HasPermission("notifications"));
}

// Codes are found in capitals as well as in small letters. An unknown one gives an empty text and
// not the code itself.
TEST_F(DeviceTest, NamesLanguagesAndCountries) {
    EXPECT_EQ(Device::LanguageName("DE"), "German");
    EXPECT_EQ(Device::CountryName("gb"), "United Kingdom");
    EXPECT_EQ(Device::LanguageName("qq"), "");
    EXPECT_EQ(Device::CountryName("qq"), "");
}

TEST_F(DeviceTest, SpeaksTheLanguageOfTheUsersDesktop) {
    // By the usual convention LANGUAGE goes before LANG, so a value from the machine running the
    // tests could hide the cases.
    unsetenv("LANGUAGE");
    const std::pair<const char*, std::string> cases[] = {
        {"zh_CN.UTF-8", "Chinese"}, {"de_DE", "German"}, {"C.UTF-8", "English"}, {"", "English"}};
    for (const auto& [locale, language] : cases) {
        setenv("LANG", locale, /*overwrite=*/1);
        // Undoes the case before, so that German from "de_DE" cannot carry over into the next one.
        Device::language.Set("English");
        Device::FollowUsersLanguage();
        EXPECT_EQ(Device::language(), language) << locale;
    }
}

// A frame is drawn only after a request, and Present uses that request up. The picture is taken
// after Present and has four bytes per pixel, so 40 by 30 gives 4800; the second width shows that
// it follows a new size.
TEST_F(DeviceTest, OpensNoContextBeforeAPictureIsAskedFor) {
    EXPECT_FALSE(Window::FrameIsDrawn());
    EXPECT_FALSE(Window::HasContext());
    for (const int width : {40, 90}) {
        Window::SetSize(width, 30);
        Window::RequestPicture();
        ASSERT_TRUE(Window::FrameIsDrawn());
        Window::Present();
        EXPECT_FALSE(Window::FrameIsDrawn());
        EXPECT_EQ(Window::TakePicture().value().rgba.size(), width * 30 * 4u);
    }
}

}
