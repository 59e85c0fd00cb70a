#include "services/tuning/conditions/Conditionals.h"
#include "common/events/EventDispatch.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/time/TimeUtils.h"
#include "services/server/VriskServer.h"
#include "services/tuning/PlayerFacts.h"

namespace {

namespace Rules = GameServerAPI;

template <class Rule> class Conditional : public ConditionalBase {
public:
    explicit Conditional(const Rule& rule) : m_rule(rule) {}

protected:
    const Rule m_rule;
};

// A condition that must save data, for example a counter. The data are saved as JSON, with the field names of SaveData
// as keys.
template <class Rule, class SaveData> class CountingConditional : public Conditional<Rule> {
public:
    using Conditional<Rule>::Conditional;
    bool SavesData() const override { return true; }
    std::string GetSaveData() const override { return JSONRecord::Write(m_saved); }
    void SetSaveData(std::string_view json) override {
        m_saved = JSONRecord::Read<SaveData>(json).value_or(SaveData());
    }

protected:
    SaveData m_saved;
};

struct ConditionalKillSwitch : Conditional<Rules::ConditionalKillSwitch> {
    using Conditional::Conditional;
    bool Evaluate() override { return !m_rule.killSwitchEngaged; }
};

struct ConditionalXPRequirements : Conditional<Rules::ConditionalXPRequirements> {
    using Conditional::Conditional;
    bool Evaluate() override {
        const int level = PlayerFacts::Get().level();
        return level > 0 && level >= m_rule.minXPLevel;
    }
};

struct ConditionalSpendingRequirement : Conditional<Rules::ConditionalSpendingRequirement> {
    using Conditional::Conditional;
    bool Evaluate() override {
        const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
        return server && (server->IsPayingUser() ? m_rule.spenderAllowed : m_rule.nonSpenderAllowed);
    }
};

// Saved data of a condition such as "true at the 5th call of Evaluate, then at every 3rd".
struct Attempts {
    int m_counter = 0;
    DESCRIBE(Attempts, void, m_counter)
};
struct ConditionalEvaluationCounter : CountingConditional<Rules::ConditionalEvaluationCounter, Attempts> {
    using CountingConditional::CountingConditional;
    bool Evaluate() override {
        if (m_saved.m_counter < INT_MAX) ++m_saved.m_counter;
        const std::int64_t beyond = std::int64_t(m_saved.m_counter) - m_rule.minEvaluationAttempts;
        return beyond == 0 || (beyond > 0 && beyond >= m_rule.countBetweenEvaluationAttempts);
    }
    void OnConditionalsFinalResult(bool result) override {
        if (result) m_saved.m_counter = m_rule.minEvaluationAttempts;
    }
};

// Saved data of a condition such as "show the advert at most 3 times in 60 minutes": when the advert was shown.
struct Showings {
    void OnBeforeWriting() {
        m_sessionCountStrings.clear();
        for (const DateTime date : m_sessionCountDates)
            m_sessionCountStrings.emplace_back(TimeUtils::DateTimeToString(date));
    }
    void OnAfterReading() {
        for (const std::string& text : m_sessionCountStrings)
            m_sessionCountDates.push_back(TimeUtils::DateTimeFromString(text).value_or(DateTime()));
    }

    std::vector<DateTime> m_sessionCountDates;
    std::vector<std::string> m_sessionCountStrings;
    DESCRIBE(Showings, void, m_sessionCountStrings)
};
struct ConditionalSessionCounter : CountingConditional<Rules::ConditionalSessionCounter, Showings> {
    using CountingConditional::CountingConditional;
    bool Evaluate() override {
        if (!TimeValidation::TrustedTime()) return false;
        std::erase_if(m_saved.m_sessionCountDates, [this](DateTime date) {
            return std::abs((TimeValidation::GetCurrentTimeUtc() - date).TotalMinutes()) > m_rule.timeBeforeResetMins;
        });
        return std::ssize(m_saved.m_sessionCountDates) < m_rule.maxEvaluationCount;
    }
    void OnConditionalsFinalResult(bool result) override {
        if (result) m_saved.m_sessionCountDates.push_back(TimeValidation::GetCurrentTimeUtc());
    }
};

// Saved data of a condition such as "show the advert after every 3 runs": the number of runs when the advert was last
// shown.
struct LastRun {
    int m_successRun = 0;
    DESCRIBE(LastRun, void, m_successRun)
};
struct ConditionalRuns : CountingConditional<Rules::ConditionalRuns, LastRun> {
    using CountingConditional::CountingConditional;
    static int Runs() { return PlayerFacts::Get().runs(); }
    bool Evaluate() override {
        return Runs() >= m_rule.minRunCount && std::int64_t(Runs()) - m_saved.m_successRun >= m_rule.countBetweenRuns;
    }
    void OnConditionalsFinalResult(bool result) override {
        if (result) m_saved.m_successRun = Runs();
    }
};

// Saved data of a condition with a fixed list of results, such as "true, false, true": the index of the next result.
struct Place {
    int SequenceCount = 0;
    DESCRIBE(Place, void, SequenceCount)
};
struct ConditionalBinaryStateSequence : CountingConditional<Rules::ConditionalBinaryStateSequence, Place> {
    explicit ConditionalBinaryStateSequence(const Rules::ConditionalBinaryStateSequence& rule)
        : CountingConditional(rule) {
        if (rule.resetAtRunStart)
            EventDispatch::RegisterInterest("OnNewGameStarted", this,
                                            &ConditionalBinaryStateSequence::ResetSequenceCount);
    }
    bool Evaluate() override {
        const int place = std::max(m_saved.SequenceCount, 0);
        if (!m_rule.binaryStates || place >= std::ssize(*m_rule.binaryStates)) return m_rule.valueAfterSequence;
        m_saved.SequenceCount = place + 1;
        return (*m_rule.binaryStates)[place];
    }
    void ResetSequenceCount() { m_saved.SequenceCount = 0; }
};

template <class Kind, class Rule> std::unique_ptr<ConditionalBase> MakeFrom(const std::optional<Rule>& block) {
    return block ? std::make_unique<Kind>(*block) : nullptr;
}

}

std::map<Rules::ConditionalHandlerOptions, std::unique_ptr<ConditionalBase>>
MakeConditionals(const Rules::ConditionalHandlerData& conditions) {
    using enum Rules::ConditionalHandlerOptions;
    std::map<Rules::ConditionalHandlerOptions, std::unique_ptr<ConditionalBase>> made;
    made[KillSwitch] = MakeFrom<ConditionalKillSwitch>(conditions.killSwitch);
    made[EvaluationCounter] = MakeFrom<ConditionalEvaluationCounter>(conditions.evaluationCounter);
    made[SessionCounter] = MakeFrom<ConditionalSessionCounter>(conditions.sessionCounter);
    made[Runs] = MakeFrom<ConditionalRuns>(conditions.runs);
    made[XPRequirements] = MakeFrom<ConditionalXPRequirements>(conditions.xpRequirements);
    made[SpendingRequirement] = MakeFrom<ConditionalSpendingRequirement>(conditions.spendingRequirement);
    made[BinaryStateSequence] = MakeFrom<ConditionalBinaryStateSequence>(conditions.binaryStateSequence);
    std::erase_if(made, [](const auto& entry) { return !entry.second; });
    return made;
}
