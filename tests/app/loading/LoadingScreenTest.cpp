#include "app/loading/LoadingScreen.h"
#include "app/loading/HintList.h"
#include "app/loading/LoadingScreenHints.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LocalisedUIString.h"
#include "common/saves/PropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "engine/scene/NamedMember.h"
#include "engine/ui/pointers/Button.h"
#include "shell/loading/LoadingScreenFlow.h"
#include "shell/loading/LoadingScreenProperties.h"
#include "shell/loading/LoadingScreenTypeFade.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

using testing::ElementsAre;

namespace {

class LoadingScreenTest : public CoreTest {
protected:
    Object& AddCard(int order) {
        Object& card = Object::Make(fmt::to_string(order), m_flow.GetObject());
        AddAuthored<LoadingScreenProperties>(card, fmt::format("{{ screenOrder: {} }}", order));
        card.Add<LoadingScreenTypeFade>();
        return card;
    }
    // Returns the name of the card that has faded in completely.
    std::string Shown() const {
        const auto card = m_flow.GetObject().FindBelow<LoadingScreenTypeFade>();
        return card && card->AlphaFade() == 1 ? card->Name() : "";
    }

    LoadingScreenFlow& m_flow = Make<LoadingScreenFlow>();
};

}

TEST_F(LoadingScreenTest, ShowsItsCardsInOrderAndHoldsTheLast) {
    for (const int order : {2, 0, 1}) AddCard(order);
    m_flow.SetTransitionInEnd([](int index, int last) { Shared<std::vector<int>>().push_back(10 * index + last); });
    m_flow.StartFlow(true);
    for (const char* card : {"0", "1", "2"}) EXPECT_TRUE(RunUntil([&] { return Shown() == card; }, 2.2)) << card;
    EXPECT_THAT(Shared<std::vector<int>>(), ElementsAre(2, 12, 22));

    RunSeconds(10);
    EXPECT_EQ(Shown(), "2");
    EXPECT_TRUE(LoadingScreenFlow::IsLoadingScreenActive());
    m_flow.SetAssetsLoaded(true);
    RunSeconds(0.6);
    EXPECT_FALSE(LoadingScreenFlow::IsLoadingScreenActive());
}

TEST_F(LoadingScreenTest, WaitsForConsentAndIfAskedForTheTrack) {
    AddCard(0);
    m_flow.SetAssetsLoaded(true);
    m_flow.StartFlow(false, [] { return Clock::Time() > 12; });
    RunFrames(1);
    EventDispatch::GenerateEvent("RequireComplianceManagerAccess");
    RunSeconds(5);
    EXPECT_EQ(Shown(), "0");
    EventDispatch::GenerateEvent("LegalAccessGranted");
    RunSeconds(5);
    EXPECT_EQ(Shown(), "0");
    RunSeconds(3);
    EXPECT_FALSE(LoadingScreenFlow::IsLoadingScreenActive());
}

TEST_F(LoadingScreenTest, TheAgePageHoldsTheFirstScreenAndIsNotOfferedAgain) {
    Object& card = AddCard(0);
    card.SetActive(false);
    Object &page = Object::Make("Page", card), &open = Object::Make("Open", card), &close = Object::Make("Close", page);
    LoadingScreen& screen = card.Add<LoadingScreen>();
    NamedMember(screen, "m_ageContent").Write(page);
    NamedMember(screen, "m_buttonAge").Write(open);
    NamedMember(screen, "m_buttonAgeClose").Write(close);
    m_flow.SetAssetsLoaded(true);
    m_flow.StartFlow(false);
    RunFrames(5);
    EXPECT_FALSE(page.Active());

    open.Get<Button>().OnClick()();
    RunSeconds(5);
    EXPECT_TRUE(page.Active());
    close.Get<Button>().OnClick()();
    RunSeconds(0.7);
    EXPECT_FALSE(LoadingScreenFlow::IsLoadingScreenActive());

    m_flow.StartFlow(false);
    RunFrames(5);
    EXPECT_TRUE(card.Active() && !open.Active());
}

TEST_F(LoadingScreenTest, HintsGoOnFromTheSavedPlace) {
    constexpr const char* three = "{ hint: LOADING_HINT_01 }, { hint: LOADING_HINT_02 }, { hint: LOADING_HINT_03 }";
    const struct {
        const char* hints;
        int saved;
        Strings first, second;
    } cases[] = {
        {three, 5, "LOADING_HINT_03"_text, "LOADING_HINT_01"_text},
        {three, -2, "LOADING_HINT_01"_text, "LOADING_HINT_02"_text},
        {"", 5, Strings::NONE, Strings::NONE},
    };
    for (const auto& row : cases) {
        Object& card = Object::Make("Card");
        LocalisedUIString& label = card.Add<LocalisedUIString>();
        LoadingScreenHints& hints = card.Add<LoadingScreenHints>();
        NamedMember(hints, "m_hintList")
            .Write(AddAuthored<HintList>(card, fmt::format("{{ hintList: [{}] }}", row.hints)));
        NamedMember(hints, "m_hintLabel").Write(label);

        PropertyStore::Store("LoadingHintsIndex", row.saved);
        LoadEvent::GenerateEvent(PropertyStore::GetActiveProperties());
        EXPECT_EQ(label.Identifier(), row.first) << row.saved;
        card.SetActive(false);
        card.SetActive(true);
        EXPECT_EQ(label.Identifier(), row.second) << row.saved;
        card.DestroyNow();
    }
}
