#include "common/localisation/StringTable.h"
#include "core/systems/ProcessManager.h"
#include "engine/scene/NamedMember.h"
#include "engine/ui/Text.h"
#include "progress/rewards/RewardingGameTest.h"
#include "services/server/VriskServer.h"
#include "shell/dialogs/ToolTip.h"
#include "spare/progress/store/TapjoyOfferwallManager.h"
#include "spare/services/adverts/offerwall/OfferwallButton.h"
#include "spare/services/adverts/offerwall/OfferwallSdk.h"
#include "support/Reports.h"

using testing::IsEmpty, testing::SizeIs;
using OfferwallTest = RewardingGameTest;

TEST_F(OfferwallTest, AnOfferwallThatSomebodyRegistersPaysOnTheMainMenu) {
    using enum GameServerAPI::OfferwallPlacementLocation;
    ProcessManager::RegisterSystem<TapjoyOfferwallManager>();
    TapjoyOfferwallManager& wall = *ProcessManager::GetSystem<TapjoyOfferwallManager>();
    ProcessManager::ProcessSystemAction(wall, SystemAction::Initialise);
    EventDispatch::GenerateEvent("LegalAccessGranted");
    RunSeconds(6);
    EXPECT_THAT(SdkReports("Offerwall.Connect"), IsEmpty());

    GameData& tuning = ProcessManager::GetSystem<VriskServer>()->GetGameData();
    auto& offers = const_cast<GameData_Offerwall&>(tuning.Offerwall());
    offers.hardKillswitch = false;
    offers.rewardCurrency = "Stars";
    offers.shortfallButtonLocation = GameServerAPI::KorvexShortfallOfferwallLocation::LeftButton;
    offers.offerwallPlacements = {{MainMenu, "wall", false}, {StoreSection, "wall", true}};
    EventDispatch::GenerateEvent("GameDataUpdated", tuning, GameDataTypes::Server);
    RunSeconds(1);
    EXPECT_THAT(SdkReports("Offerwall.Connect"), SizeIs(1));
    EXPECT_TRUE(wall.OfferwallNotConnected());
    EXPECT_EQ(wall.GetShortfallOfferwallLocation(), GameServerAPI::KorvexShortfallOfferwallLocation::LeftButton);

    OpenPage(MenuEnums::menu_options);
    const int stars = StarRings();
    OfferwallSdk::Service& service = Shared<OfferwallSdk>().service;
    service = {.isConnected = true, .offers = {"wall"}, .currency = "Stars", .balance = 7};
    RunSeconds(11);
    EXPECT_TRUE(wall.OfferwallContentReadyToDisplay(MainMenu) && wall.PlacementMeetsDisplayConditions(MainMenu));
    EXPECT_FALSE(wall.OfferwallContentReadyToDisplay(StoreSection));
    wall.DisplayPlacement(MainMenu);
    EXPECT_THAT(SdkReports("Offerwall.ShowContent"), SizeIs(1));
    EXPECT_EQ(StarRings(), stars);

    RunFrames(2);
    PressBack();
    ASSERT_TRUE(AwaitDialog("Offerwall Dialog"));
    RunSeconds(11);
    EXPECT_EQ(StarRings(), stars + 7);
    EXPECT_EQ(service.balance, 0);

    // When the connection is lost, a failing request must disable this button.
    OfferwallButton& button = Object::Make("Offers").Add<OfferwallButton>();
    wall.AddPlacementReadyChangeCallback(Bind<&OfferwallButton::OnPlacementReadyChange>(&button));
    EXPECT_TRUE(button.Interactable());
    service.isConnected = false;
    Shared<OfferwallSdk>().OnRequestFailure("wall", "lost");
    EXPECT_TRUE(wall.OfferwallNotConnected());
    EXPECT_FALSE(button.Interactable() || button.GetObject().SwitchedOn());
    const Ref<ToolTip> tip = Scene::FindFirst<ToolTip>(Include::Inactive);
    const Ref<Text> words = Object::Make("Words").Add<Text>();
    NamedMember(button, "useTooltip").Write(true);
    NamedMember(button, "tooltip").Write(tip);
    NamedMember(button, "tooltipText").Write(words);
    button.OnButtonClickAttempt()(/*accepted=*/false);
    EXPECT_TRUE(tip->IsActive());
    EXPECT_EQ(words->GetText(), StringTable::GetString("VRISK_SERVER_SYNC_UNAVAILABLE"_text));
    service.isConnected = true;
    RunSeconds(11);
    EXPECT_TRUE(wall.OfferwallConnected());

    ProcessManager::ProcessSystemAction(wall, SystemAction::Shutdown);
    service.balance = 5;
    RunSeconds(6);
    EXPECT_EQ(service.balance, 5);
}
