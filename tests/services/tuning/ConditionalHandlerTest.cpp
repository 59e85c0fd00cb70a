/*
 * Evaluates handlers under different conditions and writes the answers as a row of 'y' and 'n'.
 * The later tests check that counts kept under an id outlive the handler, a save and a restart,
 * and that old or excessive records don't fill the save. Time moves through Pass, and a save
 * request followed by a load event carries the counts from one world to the next.
 */
#include "services/tuning/conditions/ConditionalHandler.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "services/tuning/PlayerFacts.h"
#include "support/CoreTest.h"

namespace {

using Conditions = GameServerAPI::ConditionalHandlerData;
using enum ConditionalHandler::Option;
using testing::ElementsAre, testing::HasSubstr;

// The first 'y' comes at the third evaluation and then at every second one: 3, 5, 7.
const Conditions everyOther{.selectedOptions = {{EvaluationCounter}}, .evaluationCounter = {{3, 2}}};
const Conditions sequence{.selectedOptions = {{BinaryStateSequence}},
                          .binaryStateSequence = {{std::vector<std::uint8_t>{1, 0, 1}, false, true}}};

struct Player {
    int runs = 0;
};

class ConditionalHandlerTest : public CoreTest {
protected:
    static std::string Answers(ConditionalHandler& handler, int count) {
        std::string answers;
        while (count-- > 0) answers += handler.Evaluate() ? 'y' : 'n';
        return answers;
    }
    // The event must come first, since it makes the handlers write their counts into the
    // properties that are returned.
    static ActiveProperties Save() {
        EventDispatch::GenerateEvent("OnGameDataSaveRequest");
        return PropertyStore::GetActiveProperties();
    }
    static void Pass(double minutes) {
        TimeValidation::SetTrustedTime(TimeValidation::GetCurrentTimeUtc().AddMinutes(minutes));
    }
};

TEST_F(ConditionalHandlerTest, EachSetAnswersByItsRules) {
    // Having no list of options refuses, while an empty list passes. In the case with two
    // conditions the counter passes at evaluations 2, 4 and 6, and these take 0, 1 and then, with
    // the sequence used up, 'y'. If the sequence advanced each time, evaluation 2 would already be
    // 'y'.
    const struct {
        Conditions conditions;
        const char* answers;
    } cases[] = {
        {{}, "nn"},
        {{.selectedOptions = std::vector<ConditionalHandler::Option>()}, "yy"},
        {{.selectedOptions = {{KillSwitch}}, .killSwitch = {{false}}}, "yy"},
        {{.selectedOptions = {{KillSwitch}}, .killSwitch = {{true}}}, "nn"},
        {everyOther, "nnynyny"},
        {sequence, "ynynn"},
        // The second condition is evaluated only if the first has passed.
        {{.selectedOptions = {{EvaluationCounter, BinaryStateSequence}},
          .evaluationCounter = {{2, 2}},
          .binaryStateSequence = {{std::vector<std::uint8_t>{0, 1}, true}}},
         "nnnyny"},
        // These three conditions fail, because this test has no trusted clock, no levels and no server.
        {{.selectedOptions = {{SessionCounter}}, .sessionCounter = {{5, 60}}}, "n"},
        {{.selectedOptions = {{XPRequirements}}, .xpRequirements = {{0}}}, "n"},
        {{.selectedOptions = {{SpendingRequirement}}, .spendingRequirement = {{true, true}}}, "n"},
    };
    for (const auto& [conditions, answers] : cases) {
        ConditionalHandler handler(conditions, "");
        EXPECT_EQ(Answers(handler, int(std::strlen(answers))), answers);
    }
}

TEST_F(ConditionalHandlerTest, ShowingsAreSpacedByTimeAndByRuns) {
    // Even a step of zero makes the clock trusted, without which the session counter refuses.
    Pass(0);
    const Conditions twiceAnHour{.selectedOptions = {{SessionCounter}}, .sessionCounter = {{2, 60}}};
    std::optional<ConditionalHandler> handler(std::in_place, twiceAnHour, "id");
    EXPECT_EQ(Answers(*handler, 1), "y");
    Pass(30);
    EXPECT_EQ(Answers(*handler, 2), "yn");
    // emplace destroys the old handler before it builds the new one, so the two never share the id
    // at the same time.
    handler.emplace(twiceAnHour, "id");
    // The hour slides: at minute 61 the showing of minute 0 no longer counts but that of minute 30
    // does, which leaves room for one more.
    Pass(31);
    EXPECT_EQ(Answers(*handler, 2), "yn");

    handler.emplace(Conditions{.selectedOptions = {{Runs}}, .runs = {{3, 2}}}, "");
    PlayerFacts::Get().runs = [] { return Shared<Player>().runs; };
    std::string answers;
    for (int runs = 2; runs < 7; ++runs) {
        Shared<Player>().runs = runs;
        answers += Answers(*handler, 1);
    }
    EXPECT_EQ(answers, "nynyn");
}

TEST_F(ConditionalHandlerTest, CountsGoOnOverNewDataAndRestarts) {
    std::optional<ConditionalHandler> handler(std::in_place, everyOther, "id");
    std::string answers;
    for (int round = 0; round < 3; ++round) {
        answers += Answers(*handler, 1);
        handler.emplace(everyOther, "id");
        answers += Answers(*handler, 1);
        // The save is taken while the handler lives, and the next handler exists before the load
        // event, so it must pick up its count from there.
        const ActiveProperties save = Save();
        handler.reset();
        Restart();
        handler.emplace(everyOther, "id");
        LoadEvent::GenerateEvent(save);
    }
    EXPECT_EQ(answers, "nnynyn");

    LoadEvent::GenerateEvent(ActiveProperties()); // loads the save of another account
    EXPECT_EQ(Answers(*handler, 3), "nny");
}

TEST_F(ConditionalHandlerTest, TheFirstRunAfterALoadStartsItsSequenceAnew) {
    ConditionalHandler handler(sequence, "id");
    EXPECT_EQ(Answers(handler, 3), "yny");
    LoadEvent::GenerateEvent(Save());
    EventDispatch::GenerateEvent("OnNewGameStarted");
    // Without a new start the sequence would be used up and the answers would be "nn".
    EXPECT_EQ(Answers(handler, 2), "yn");
}

TEST_F(ConditionalHandlerTest, WhatNobodyUsesOnThreeDaysIsForgotten) {
    ConditionalHandler(everyOther, "id").Evaluate();
    std::vector<int> counts;
    // The 40 days count as one, because only days on which the game runs matter. The record goes
    // on the third such day without use.
    for (const double days : {0.0, 0.5, 40.0, 1.0, 1.0}) {
        Pass(days * 24 * 60);
        counts.push_back(Save().GetInt("ConditionalHandlerCount"));
    }
    EXPECT_THAT(counts, ElementsAre(1, 1, 1, 1, 0));
}

TEST_F(ConditionalHandlerTest, NoServerFillsTheSaveWithConditions) {
    Conditions endless = everyOther;
    endless.selectedOptions->resize(100'000, EvaluationCounter);
    ConditionalHandler(endless, "endless").Evaluate();
    // The ids alone hold 500,000 characters, five times the limit below, so most of these records
    // can't be kept in full.
    for (int days = 0; days < 1000; ++days)
        ConditionalHandler(everyOther, fmt::format("{}{}", days, std::string(500, '\x01'))).Evaluate();
    Save();
    EXPECT_LT(PropertyStore::GetSaveContentsString().size(), 100'000u);
}

TEST_F(ConditionalHandlerTest, MistakesAreToldAndRefuse) {
    const ExpectedErrors errors;
    // Two living handlers share an id, which is the first error. The next two come from a
    // condition without its data and from an option that has no rule.
    ConditionalHandler first({.selectedOptions = {{Runs}}}, "id"), second(everyOther, "id");
    second.Shutdown();
    EXPECT_FALSE(first.Evaluate());
    EXPECT_FALSE(ConditionalHandler({.selectedOptions = std::vector{ConditionalHandler::Option(5)}}, "").Evaluate());
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("overlapping"), HasSubstr("missing the data"),
                                            HasSubstr("not been implemented")));
}

}
