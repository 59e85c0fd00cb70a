/*
 * Holds the decoded conditions as plain structs, one for each kind, and a handler that combines
 * them. The handler names the active kinds in a list and keeps their parameters in optionals, so a
 * reader goes through the list and takes the parameters from the member that belongs to each
 * option. These structs only carry data and evaluate nothing themselves.
 */
#pragma once
#include "common/messages/Message.h"

// Conditions under which the server lets an offer or a dialog appear. ConditionalHandlerData selects some of them, and
// all selected conditions must be met.
namespace GameServerAPI {

// Never change names or values: the server uses the values.
ENUMERATION(ConditionalHandlerOptions, KillSwitch = -615236848, EvaluationCounter = 1474344151,
            SessionCounter = 1135475808, Runs = 1230006612, XPRequirements = -1379579337,
            SpendingRequirement = 2056413653, BinaryStateSequence = 610608932)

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
    // One byte for each state gives every element its own address, which code that reaches
    // elements through a void pointer needs. The elements of a std::vector<bool> have none.
    OptionalList<std::uint8_t> binaryStates;
    bool valueAfterSequence = false;
    bool resetAtRunStart = false;
    static const MessageType s_type;
};

struct ConditionalHandlerData {
    std::optional<std::string> uniqueId;
    // The options are scattered ids such as -615236848, not indexes or bits, so they cannot
    // address an array or be combined in a mask.
    OptionalList<ConditionalHandlerOptions> selectedOptions;
    // Nothing ties these optionals to selectedOptions. An option can be selected while its member
    // is empty, and a member can be filled without being selected, so check both.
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
