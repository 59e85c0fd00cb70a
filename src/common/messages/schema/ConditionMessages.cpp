/*
 * Defines one field table for each kind of condition and one, ConditionalHandlerData, that gathers
 * them. All of them carry the readsJson flag, and since the conditions are nested in the handler,
 * a new kind should carry it too if the handler is to be read from JSON. The names must keep
 * matching the receivers' fields, as NetworkMessageUtils copies by name.
 */
#include "common/messages/schema/ConditionMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType ConditionalKillSwitch::s_type(0x4A823B38, MessageFields<ConditionalKillSwitch>{
    {0, "KillSwitchEngaged", &ConditionalKillSwitch::killSwitchEngaged},
}, MessageType::readsJson);

// Both numbers count attempts: the first is a minimum, the second a distance between attempts.
// ConditionalRuns has the same pair for runs.
const MessageType ConditionalEvaluationCounter::s_type(0x7B715D5A, MessageFields<ConditionalEvaluationCounter>{
    {0, "MinEvaluationAttempts", &ConditionalEvaluationCounter::minEvaluationAttempts},
    {1, "CountBetweenEvaluationAttempts", &ConditionalEvaluationCounter::countBetweenEvaluationAttempts},
}, MessageType::readsJson);

// The limit is a whole number, but the time is a float in minutes, so 0.5 stands for 30 seconds.
const MessageType ConditionalSessionCounter::s_type(0x71E65E8C, MessageFields<ConditionalSessionCounter>{
    {0, "MaxEvaluationCount", &ConditionalSessionCounter::maxEvaluationCount},
    {1, "TimeBeforeResetMins", &ConditionalSessionCounter::timeBeforeResetMins},
}, MessageType::readsJson);

const MessageType ConditionalRuns::s_type(0xF59DAECE, MessageFields<ConditionalRuns>{
    {0, "MinRunCount", &ConditionalRuns::minRunCount},
    {1, "CountBetweenRuns", &ConditionalRuns::countBetweenRuns},
}, MessageType::readsJson);

const MessageType ConditionalXPRequirements::s_type(0xE153738E, MessageFields<ConditionalXPRequirements>{
    {0, "MinXPLevel", &ConditionalXPRequirements::minXPLevel},
}, MessageType::readsJson);

// Two separate flags can admit both groups, one or neither. Both start as false, so a message that
// sets neither flag admits nobody.
const MessageType ConditionalSpendingRequirement::s_type(0xA975FB99, MessageFields<ConditionalSpendingRequirement>{
    {0, "SpenderAllowed", &ConditionalSpendingRequirement::spenderAllowed},
    {1, "NonSpenderAllowed", &ConditionalSpendingRequirement::nonSpenderAllowed},
}, MessageType::readsJson);

// The sequence is required, while ValueAfterSequence covers what comes after its last element and
// may be left at false.
const MessageType ConditionalBinaryStateSequence::s_type(0xBCF018AB, MessageFields<ConditionalBinaryStateSequence>{
    {0, "BinaryStates", &ConditionalBinaryStateSequence::binaryStates, required},
    {1, "ValueAfterSequence", &ConditionalBinaryStateSequence::valueAfterSequence},
    {2, "ResetAtRunStart", &ConditionalBinaryStateSequence::resetAtRunStart},
}, MessageType::readsJson);

// Only the id and the selection are required, because a handler needs data just for the conditions
// it selects. Rows 2 to 8 follow the order of ConditionalHandlerOptions. A new condition needs a
// value there, a struct with its table, an optional member and a row with the next number.
const MessageType ConditionalHandlerData::s_type(0x9A788BCE, MessageFields<ConditionalHandlerData>{
    {0, "UniqueId", &ConditionalHandlerData::uniqueId, required},
    {1, "SelectedOptions", &ConditionalHandlerData::selectedOptions, required},
    {2, "KillSwitch", &ConditionalHandlerData::killSwitch},
    {3, "EvaluationCounter", &ConditionalHandlerData::evaluationCounter},
    {4, "SessionCounter", &ConditionalHandlerData::sessionCounter},
    {5, "Runs", &ConditionalHandlerData::runs},
    {6, "XpRequirements", &ConditionalHandlerData::xpRequirements},
    {7, "SpendingRequirement", &ConditionalHandlerData::spendingRequirement},
    {8, "BinaryStateSequence", &ConditionalHandlerData::binaryStateSequence},
}, MessageType::readsJson);
// clang-format on

}
