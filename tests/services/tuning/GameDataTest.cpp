/*
 * Checks how packaged, cached and newly sent game data replace one another, and how single
 * sections answer queries. Start() builds a new data object and connects the gatekeeper; files
 * stored by then outlive the old object, so a second Start() in a test plays the next launch.
 * Configuration() and Zone() build the messages for UpdateServerGameData(), which take effect once
 * inMenu allows it. Tests of a single section skip that path and fill the section directly.
 */
#include "services/tuning/GameData.h"
#include "common/events/EventDispatch.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "common/messages/schema/CharacterMessages.h"
#include "common/messages/schema/EconomyMessages.h"
#include "common/messages/schema/FeatureMessages.h"
#include "common/messages/schema/GameDataMessages.h"
#include "core/json/JSONSerializer.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "services/tuning/ZoneSections.h"
#include "support/CoreTest.h"

namespace Api = GameServerAPI;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

namespace {

// Lets a test decide when data may be applied: while inMenu is false, a server configuration that
// has arrived waits.
struct HeldBackData : GameData {
    bool IsSafePointToUpdateProperties() const override { return inMenu; }
    bool inMenu = true;
};

// Takes each entry's id from the section's own type, so that id and content agree; tests of faulty
// entries overwrite the id afterwards. The cache test expects to read the hash 7 back.
Api::GameData Configuration(std::initializer_list<AnyMessage> sections) {
    Api::GameData configuration{.hash = 7, .payloadIdentifier = "test"};
    // The list is optional, so it must exist before anything is appended.
    configuration.entries.emplace();
    for (const AnyMessage& section : sections)
        configuration.entries->push_back(Api::GameDataEntry{section.GetType()->Id(), section});
    return configuration;
}

Api::GameDataZone Zone(TrackZone zone) {
    return {zone, true, std::vector{std::optional(Api::GameDataZoneAnimalFriend{AnimalFriendType::Waddo, 30})}};
}

class GameDataTest : public CoreTest {
protected:
    // Creates the game data and connects to the gatekeeper, as the boot does.
    void Start(bool inMenu = true) {
        // Drops what the earlier object held in memory, so after a second Start() the data must
        // come from files or from the package.
        m_data = std::make_unique<HeldBackData>();
        m_data->inMenu = inMenu;
        Gatekeeper gatekeeper;
        gatekeeper.Connect().RunToEnd();
    }
    static void WriteData(std::string_view name, std::string_view bytes) {
        Files::Write(fmt::format("{}/{}", Folders::Data(), name), bytes).value();
    }
    GameData::DataSource Source() const { return m_data->GetDataSource(GameData::GameDataTypes::Server); }

    std::unique_ptr<HeldBackData> m_data;
};

TEST_F(GameDataTest, ThePackagedDataAreAppliedOnceAndOnlyInTheMenu) {
    std::vector<std::string> sources;
    const Object& owner = Object::Make("Listener");
    EventDispatch::OnRaised().Add(owner, [&](std::string_view name, EventArguments arguments) {
        if (name == "GameDataUpdated") sources.push_back(ToText(arguments[1].As<GameData::GameDataTypes>()));
    });
    Start(false);
    m_data->UpdateServerGameData();
    RunFrames(3);
    // The server data wait for the menu but the gatekeeper's don't, so three frames outside the
    // menu bring one event and no zones.
    EXPECT_THAT(sources, ElementsAre("Gatekeeper"));
    EXPECT_FALSE(m_data->IsInitialised());
    EXPECT_THAT(m_data->Zones(), IsEmpty());

    m_data->inMenu = true;
    RunFrames(3);
    // Asking again after the data were applied must not raise a second Server event.
    m_data->UpdateServerGameData();
    EXPECT_THAT(sources, ElementsAre("Gatekeeper", "Server"));
    EXPECT_TRUE(m_data->IsInitialised());
    EXPECT_EQ(Source(), GameData::DataSource::Bundled);
    EXPECT_EQ(m_data->Zones().at(0).uniqueId, TrackZone::Saltmere);
    const GameData_Character& zolt = *m_data->Characters().GetCharacterData("Zolt");
    EXPECT_GT(zolt.GetMaximumLevelForPowerUp(PowerUpType::Magnet), 0);
    EXPECT_GT(zolt.GetPowerUpData()->GetPowerUpLevel(PowerUpType::Magnet, 0)->durationSeconds, 0);
}

TEST_F(GameDataTest, AnUpdateReplacesListsAndWholeSectionsAndKeepsTheRest) {
    Start();
    const int price = m_data->Revive().GetReviveCostKorvex(0);
    m_data->UpdateServerGameData(
        Configuration({Zone(TrackZone::Beach), Api::GameDataMissions{.maxPendingCollection = 3},
                       Api::GameDataOneOffPromo{"sale", 86'400'000, INT64_MAX}}));
    ASSERT_THAT(m_data->Zones(), SizeIs(1));
    EXPECT_EQ(m_data->Zones()[0].GetAwardChanceAnimalFriend(AnimalFriendType::Waddo), 30);
    EXPECT_EQ(m_data->Missions().maxPendingCollection, 3);
    // A sent section replaces the old one as a whole: this field wasn't set, so it becomes 0
    // instead of keeping its earlier value.
    EXPECT_EQ(m_data->Missions().numberOfMissionsBeforeCooldown, 0);
    // The start of 86,400,000 milliseconds is one day after the epoch, hence 2 January. The
    // largest possible end comes out as the epoch itself.
    EXPECT_EQ(m_data->OneOffPromos().at(0).startDate.Day(), 2);
    EXPECT_EQ(m_data->OneOffPromos().at(0).endDate, DateTime::UnixEpoch());
    EXPECT_EQ(m_data->Revive().GetReviveCostKorvex(0), price);
}

TEST_F(GameDataTest, OnlyAWholeCacheOfThisVersionBeatsThePackage) {
    const Api::GameData sent = Configuration({Zone(TrackZone::Beach), Zone(TrackZone::Rimeholt)});
    Start();
    m_data->UpdateServerGameData(sent);
    Start();
    EXPECT_EQ(Source(), GameData::DataSource::Cached);
    EXPECT_EQ(m_data->Zones().at(1).uniqueId, TrackZone::Rimeholt);
    EXPECT_EQ(m_data->GetServerLoginInfo().hash, 7);

    // The version must match exactly: the same digits with a line break behind them rule the cache
    // out.
    WriteData("CachedDataServerBundleVersion", "1732705758\n");
    Start();
    EXPECT_EQ(Source(), GameData::DataSource::Bundled);

    // Makes the version valid again, so that in the loop the shortened message is what rules the
    // cache out.
    WriteData("CachedDataServerBundleVersion", "1732705758");
    const std::string bytes = MessageCodec::Encode(sent).value();
    // Tries every shortened form, from an empty file to one that lacks a single byte. Each must be
    // refused with one error, so a half-written cache can't pass for a smaller configuration.
    for (std::size_t length = 0; length < bytes.size(); ++length) {
        const ExpectedErrors log;
        WriteData("CachedServerData", bytes.substr(0, length));
        Start();
        EXPECT_EQ(Source(), GameData::DataSource::Bundled) << length;
        EXPECT_THAT(log.Texts(), ElementsAre(HasSubstr("give way")));
    }
}

TEST_F(GameDataTest, AFaultyEntryOrCharacterCostsOnlyItself) {
    Api::GameDataCharacters characters;
    // Rare gets a default price and Epic gets none, which makes "Lost" unusable. Of the other
    // characters, the first has no id and the third is missing altogether.
    characters.defaultRaritySettings =
        std::vector{std::optional(Api::GameDataDefaultRaritySetting{CharacterCardRarity::Rare, {}, 40})};
    characters.characters = {
        {Api::GameDataCharacter{{}, CharacterCardRarity::Rare},
         Api::GameDataCharacter{"Lost", CharacterCardRarity::Epic}, std::nullopt,
         Api::GameDataCharacter{"Plain", CharacterCardRarity::Rare},
         Api::GameDataCharacter{.uniqueId = "Free",
                                .cardRarity = CharacterCardRarity::Rare,
                                .overrideCardUnlockCost = Api::GameDataCharacterOverrideUnlockCost{0}}}};
    Api::GameData sent = Configuration({Api::GameDataNewsfeed(), characters});
    // The first entry now claims to be a revive section but holds a newsfeed. It must be skipped
    // and leave the revive prices that are already loaded.
    sent.entries->front()->messageInstanceId = Api::GameDataRevive::s_type.Id();

    Start();
    const ExpectedErrors errors;
    m_data->UpdateServerGameData(sent);
    EXPECT_THAT(errors.Texts(), SizeIs(3));
    EXPECT_GT(m_data->Revive().GetReviveCostKorvex(0), 0);
    EXPECT_THAT(m_data->Characters().CharacterIDs(), ElementsAre("Plain", "Free"));
    // "Plain" takes the 40 of its rarity. "Free" has an override of 0, which counts as a price and
    // not as unset. Its power-up data are null because none were sent, so callers must test the
    // pointer.
    EXPECT_EQ(m_data->Characters().GetCharacterData("Plain")->GetCharacterCardUnlockCost(), 40);
    EXPECT_EQ(m_data->Characters().GetCharacterData("Free")->GetCharacterCardUnlockCost(), 0);
    EXPECT_EQ(m_data->Characters().GetCharacterData("Free")->GetPowerUpData(), nullptr);
}

TEST_F(GameDataTest, AFaultyFirstConfigurationCountsAsAppliedOrTheSaveWouldNeverLoad) {
    Api::GameData sent = Configuration({Api::GameDataNewsfeed(), Zone(TrackZone::Beach)});
    sent.entries->front()->messageInstanceId = Api::GameDataRevive::s_type.Id();
    Start(/*inMenu=*/false);
    m_data->UpdateServerGameData(sent);
    // The configuration has only been held so far. The error comes in the frame that applies it,
    // and the zone beside the faulty entry is still taken over.
    const ExpectedErrors errors;
    m_data->inMenu = true;
    RunFrames(1);
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("left out")));
    EXPECT_TRUE(m_data->IsInitialised());
    EXPECT_THAT(m_data->Zones(), SizeIs(1));
}

TEST_F(GameDataTest, TheGatekeepersCacheSetsTheJsonSections) {
    WriteData("CachedGatekeeperData", R"({"age_gating":{"enabled":5,"cooldown_mins":30},
        "update_dialog":{"enabled":true,"excluded_devices":["OLD PHONE"]}})");
    Start();
    // The number 5 was sent here, and it reads as true.
    EXPECT_TRUE(m_data->AgeGate().enabled);
    EXPECT_EQ(m_data->AgeGate().cooldownMinutes, 30);
    EXPECT_TRUE(m_data->UpdateDialog().IsUpdateDialogEnabled());
    // The model is compared when the question is asked, not when the data are loaded, and case
    // doesn't matter: "OLD PHONE" excludes "Old Phone".
    Device::model.Set("Old Phone");
    EXPECT_FALSE(m_data->UpdateDialog().IsUpdateDialogEnabled());

    const ExpectedErrors damaged;
    // Unreadable cached text must not keep the start from finishing.
    WriteData("CachedGatekeeperData", "{broken");
    Start();
    EXPECT_TRUE(m_data->IsInitialised());
}

TEST_F(GameDataTest, WhatTheGatekeeperSendsServesTheNextStartToo) {
    Start();
    const Gatekeeper::Connection connection{.status = Gatekeeper::Status::Success,
                                            .gameData =
                                                Quovell::JSONSerializer::DecodeObject(R"({"debug":{"enabled":true}})"),
                                            .accessToken = "token"};
    ASSERT_TRUE(connection.IsConnected());
    EventDispatch::GenerateEvent("GatekeeperConnectionAttempt", connection);
    // The first round sees the data that came with the event. Its Start() then builds a new
    // object, so the second round passes only if they were stored.
    for (const char* source : {"Running on new network data.", "Running on cached network data."}) {
        EXPECT_EQ(m_data->GetDescriptionDataSource(GameDataTypes::Gatekeeper), source);
        EXPECT_TRUE(m_data->Debug().enabled);
        Start();
    }
}

TEST(GameDataSections, RevivePricesGrowUntilTheCap) {
    // Revives count from 0 and index the sequence; past its end the last price is multiplied once
    // for each further step. With {1, 2, 4, 8} and a multiplier of 2, revive 4 costs 8 * 2 = 16. A
    // cap of -1 sets no limit. A price above the cap becomes 0, but one equal to it stands, as 8
    // does under a cap of 8.
    const struct {
        std::vector<int> sequence;
        float multiplier;
        int cap, revive, price;
    } cases[] = {
        {{1, 2, 4, 8}, 2, -1, 2, 4}, {{1, 2, 4, 8}, 2, -1, 4, 16}, {{1, 2, 4, 8}, 2, 10, 4, 0},
        {{1, 2, 4, 8}, 2, 8, 3, 8},  {{5, 10}, 1.5f, -1, 3, 22},   {{5, 10}, 1.5f, -1, 4, 34},
        {{}, 2, -1, 0, 0},           {{1}, 2, -1, 31, 0},          {{1}, 2, -1, 500, 0},
    };
    // Rounding comes last, and a tie goes to the even number: 10 * 1.5 * 1.5 = 22.5 gives 22, and
    // a step further 33.75 gives 34. An empty sequence gives 0, and so does a price too large for
    // an int, such as 2 to the power of 31.
    for (const auto& [sequence, multiplier, cap, revive, price] : cases) {
        GameData_Revive section;
        section.UpdateData(Api::GameDataRevive{.reviveCostKorvexMultiplier = multiplier,
                                               .reviveCostSequenceKorvex = sequence,
                                               .reviveCostCapKorvex = cap});
        EXPECT_EQ(section.GetReviveCostKorvex(revive), price) << revive;
    }
}

TEST(GameDataSections, TheLastLevelServesAllAboveIt) {
    const GameData_PowerUps table{
        {{PowerUpType::Magnet,
          {{.costKorvex = 2, .costGoldRings = 9}, {.costGoldRings = 500, .costCharacterCards = 20}}},
         {PowerUpType::Shield}}};
    // Level 0 has a price in both currencies, and the rings take precedence.
    EXPECT_EQ(table.GetPowerUpLevel(PowerUpType::Magnet, 0)->GetPaymentMethod(), PaymentMethod::StarRings);
    EXPECT_EQ(table.GetPowerUpLevel(PowerUpType::Magnet, 9)->GetUpgradeCost(), 500);
    // A negative level, a power-up without levels and one that isn't in the table all give null,
    // so the result must be tested before use.
    EXPECT_EQ(table.GetPowerUpLevel(PowerUpType::Magnet, -1), nullptr);
    EXPECT_EQ(table.GetPowerUpLevel(PowerUpType::Shield, 0), nullptr);
    EXPECT_EQ(table.GetPowerUpLevel(PowerUpType::HeadStart, 0), nullptr);
}

TEST_F(GameDataTest, AMissingElementHidesNoOther) {
    const ExpectedErrors errors;
    GameData_Zone zone;
    // The missing element comes first, so a search that stopped at it would not reach Clukka.
    zone.UpdateData(Api::GameDataZone{
        .animalFriendsFromGrizmeks = {{std::nullopt, Api::GameDataZoneAnimalFriend{AnimalFriendType::Clukka, 30}}}});
    EXPECT_EQ(zone.GetAwardChanceAnimalFriend(AnimalFriendType::Clukka), 30);
    EXPECT_EQ(zone.GetAwardChanceAnimalFriend(AnimalFriendType::Invalid), 100);

    Api::GameDataCharacter hero{.uniqueId = "Zolt"};
    hero.powerUpLimits = {{Api::GameDataCharacterPowerUpLimits{PowerUpType::Respawn, 5}, std::nullopt}};
    GameData_Characters heroes;
    // The hero needs a setting for its rarity, because a character without one is left out.
    heroes.UpdateData(Api::GameDataCharacters{.defaultRaritySettings = {{Api::GameDataDefaultRaritySetting{}}},
                                              .characters = {{hero}}});
    EXPECT_EQ(heroes.GetCharacterData("Zolt")->GetMaximumLevelForPowerUp(PowerUpType::Respawn), 5);
    // Each() also holds for an empty list, so the size check is what proves that the missing
    // elements were reported.
    EXPECT_THAT(errors.Texts(), testing::Each(HasSubstr("with an empty provider")));
    EXPECT_THAT(errors.Texts(), SizeIs(2));

    const Api::ConditionalHandlerData engaged{.uniqueId = "off",
                                              .selectedOptions = {{Api::ConditionalHandlerOptions::KillSwitch}},
                                              .killSwitch = Api::ConditionalKillSwitch{true}};
    GameData_Offerwall offers;
    offers.UpdateData(Api::GameDataOfferwall{
        .offerwallPlacements = {
            {Api::GameDataOfferwallPlacement{}, Api::GameDataOfferwallPlacement{.displayConditions = engaged}}}});
    // The first placement has no conditions, yet the engaged kill switch of the second is enough
    // for a refusal.
    EXPECT_FALSE(offers.Evaluate(/*location=*/{}));
}

TEST(GameDataSections, ConstraintsBoundOnlyTheirOwnResource) {
    GameData_ResourceConstraints section;
    const Api::GameDataResourceConstraint upTo100{
        .fieldToCheck = Api::ResourceChangedField::TotalQuantity, .useMaximum = true, .maximumValue = 100};
    section.UpdateData(
        Api::GameDataResourceConstraints{.constraints = {{Api::ResourceWithConstraint{ResourceName::Gems},
                                                          Api::ResourceWithConstraint{ResourceName::Gems, upTo100}}}});
    // The bound applies to the total, the last argument, and includes its maximum: 100 passes
    // although the middle argument is 500, and 101 fails. The Gems entry without a bound must not
    // hide the one with it.
    EXPECT_TRUE(section.ValidateValues(ResourceName::Gems, 500, 100));
    EXPECT_FALSE(section.ValidateValues(ResourceName::Gems, 1, 101));
    EXPECT_TRUE(section.ValidateValues(ResourceName::XP, 1, 101));
}

}
