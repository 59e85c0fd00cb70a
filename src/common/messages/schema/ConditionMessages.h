#pragma once
#include "common/messages/Enumerations.h"
#include "common/messages/Message.h"

// Conditions under which the server lets an offer or a dialog appear. ConditionalHandlerData selects some of them, and
// all selected conditions must be met.
namespace GameServerAPI {

struct ConditionalKillSwitch {
    bool killSwitchEngaged = false;
    static const MessageType s_type;
};

struct ConditionalEvaluationCounter {
    int minEvaluationAttempts = 0;
    int countBetweenEvaluationAttempts = 0;
    static const MessageType s_type;
};

struct ConditionalSessionCounter {
    int maxEvaluationCount = 0;
    float timeBeforeResetMins = 0;
    static const MessageType s_type;
};

struct ConditionalRuns {
    int minRunCount = 0;
    int countBetweenRuns = 0;
    static const MessageType s_type;
};

struct ConditionalXPRequirements {
    int minXPLevel = 0;
    static const MessageType s_type;
};

struct ConditionalSpendingRequirement {
    bool spenderAllowed = false;
    bool nonSpenderAllowed = false;
    static const MessageType s_type;
};

struct ConditionalBinaryStateSequence {
    OptionalList<std::uint8_t> binaryStates;
    bool valueAfterSequence = false;
    bool resetAtRunStart = false;
    static const MessageType s_type;
};

struct ConditionalHandlerData {
    std::optional<std::string> uniqueId;
    OptionalList<ConditionalHandlerOptions> selectedOptions;
    std::optional<ConditionalKillSwitch> killSwitch;
    std::optional<ConditionalEvaluationCounter> evaluationCounter;
    std::optional<ConditionalSessionCounter> sessionCounter;
    std::optional<ConditionalRuns> runs;
    std::optional<ConditionalXPRequirements> xpRequirements;
    std::optional<ConditionalSpendingRequirement> spendingRequirement;
    std::optional<ConditionalBinaryStateSequence> binaryStateSequence;
    static const MessageType s_type;
};

}
