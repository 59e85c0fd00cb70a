/*
 * Checks how the web view prepares HTML before it is opened, and how it takes apart the text
 * messages that report a viewed page.
 */
#include "services/consent/QVWebView.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Urls.h"
#include "support/CoreTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using QVWebViewTest = CoreTest;

// The page is opened from a file, where a relative picture would not be found. Its address is made
// absolute, and the double slash of the base becomes one.
TEST_F(QVWebViewTest, APagesPicturesCountFromItsBase) {
    Make<QVWebView>().OpenWebViewWithHTML(R"(<img src="a.png">)", "https://host//pages", {});
    ASSERT_EQ(Device::OpenedAddresses().size(), 1u);
    EXPECT_EQ(Files::ReadText(Urls::FilePath(Device::OpenedAddresses()[0])), R"(<img src="https://host/pages/a.png">)");
}

TEST_F(QVWebViewTest, AnAddressKeepsItsCommas) {
    QVWebView& view = Make<QVWebView>();
    std::vector<std::string> seen;
    view.OnPageViewedAnalytics().Add(
        view, [&](auto page, auto from, auto to) { seen.push_back(fmt::format("{} {} {}", page, from, to)); });
    const ExpectedErrors errors;
    // The last two fields are the numbers and all before them is the address, whose commas stay.
    for (const char* message : {"http://a/b,c,1,2", "http://a,1", "http://a,1,x"})
        view.Native_PageViewedAnalytics(message);
    EXPECT_THAT(seen, ElementsAre("http://a/b,c 1 2"));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("at least 3"), HasSubstr("invalid: x")));
}
