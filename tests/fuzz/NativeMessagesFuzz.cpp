/*
 * Plays the native side of the advert, sign-in and Game Center plugins by handing raw input to
 * their message handlers. The advert listeners pass what they have parsed to the controllers
 * Network and Video, whose overrides check the values. The social readers return their results,
 * which are checked directly. For Game Center, the input also chooses the message.
 */
#include "engine/text/Strings.h"
#include "fuzz/Fuzz.h"
#include "services/social/SocialMessages.h"
#include "spare/services/adverts/native/AdListeners.h"
#include "spare/services/social/gamecenter/GameCenterLeaderboardListener.h"
#include "spare/services/social/gamecenter/GameCenterSaveGameListener.h"
#include "spare/services/social/gamecenter/GameCenterStubs.h"

namespace {

struct Network : Tracked, Quovell::Advertisement::IAdProviderController {
    std::string LogPrefix() const override { return "[Fuzz]"; }
    void InitialisationFinished() override {}
    // NaN or infinity in the input must not arrive as an amount of money.
    void ImpressionSuccess(Text, double revenue, Text) override { Require(std::isfinite(revenue)); }
};

struct Video : Tracked,
               Quovell::Advertisement::IAdFormatProviderController,
               Quovell::Advertisement::IRewardedVideoProviderController {
    std::string LogPrefix() const override { return "[Fuzz]"; }
    void Shown() override {}
    void Hidden() override {}
    void Clicked() override {}
    // The network may be missing, but a name made of blanks alone must not get through.
    void Loaded(Text network) override { Require(network.empty() || !IsBlank(network)); }
    // No bar may be left in either part, however many of them the input has.
    void LoadFailed(Text code, Text message) override { Require(!code.contains('|') && !message.contains('|')); }
    void Error(Text code, Text message) override { LoadFailed(code, message); }
    void Revenue(double revenue, Text, Text) override { Require(std::isfinite(revenue)); }
    void ReceivedReward(bool) override {}
};

}

FUZZ_TARGET(social_messages) {
    // A signed-in player must have an ID and a signed-out one must have none, so the two flags
    // must differ.
    if (const std::optional signIn = SocialMessages::ReadSignIn(input))
        Require(signIn->isSignedIn != signIn->userID.empty());
    // A row must be backed by five line ends: an input with 12 of them may give 2 rows, but not 3,
    // as 3 * 5 = 15.
    if (const std::optional rows = SocialMessages::ReadLeaderboard(input))
        Require(rows->size() * 5 <= std::size_t(std::ranges::count(input, '\n')));
}

FUZZ_TARGET(advert_messages) {
    using namespace Quovell::Advertisement;
    Network network;
    AdProviderListener& provider = Object::Make("Provider").Add<AdProviderListener>();
    provider.Setup(network);
    provider.OnImpressionSuccess(input);

    Video video;
    RewardedVideoProviderListener& format = Object::Make("Format").Add<RewardedVideoProviderListener>();
    format.Setup(video);
    format.OnLoaded(input);
    format.OnLoadFailed(input);
    format.OnError(input);
    format.OnRevenue(input);
    format.OnReceivedReward(input);
}

// The first line of the input is the name of the message.
FUZZ_TARGET(game_center_messages) {
    using namespace Quovell::GameCenter;
    GameCenterLocalPlayer players(/*forceStub=*/true);
    GameCenterLeaderboard boards(players, std::make_unique<GameCenterLeaderboardStub>(),
                                 Object::Make("Boards").Add<GameCenterLeaderboardListener>());
    GameCenterSaveGame saves(nullptr, Object::Make("Saves").Add<GameCenterSaveGameListener>());
    Object::Make("Players").Add<GameCenterLocalPlayerListener>().SetHolder(players);
    boards.Events().OnLoadLeaderboard.Add([](int, const Leaderboard& board) {
        Require(!board.ToString().empty() && board.EndDate() >= DateTime::Min());
        (void)board.UniqueID();
    });

    // Without a line break, find returns npos and end becomes the size. For "abc", end is 3 and
    // the text begins at min(4, 3) = 3, so it is empty and substr does not throw.
    const std::size_t end = std::min(input.find('\n'), input.size());
    const std::string_view name = input.substr(0, end), text = input.substr(std::min(end + 1, input.size()));
    // The name goes to the three listeners in turn, so the input need not say which of them it is
    // for.
    GameCenterListener::Callback<GameCenterLocalPlayerListener>(name, text);
    GameCenterListener::Callback<GameCenterLeaderboardListener>(name, text);
    GameCenterListener::Callback<GameCenterSaveGameListener>(name, text);
}
