#pragma once
#include "core/payloads/IPayload.h"
#include "engine/base/Type.h"

class AnyMessage;

// Base class of the sections of GameData. Each section is filled from one type of server message. New sections must be
// listed in PayloadNetworkMessage.cpp.
template <class Message, class Section> struct PayloadNetworkMessage : Quovell::IPayload<const AnyMessage&> {
    // Returns the message's id as a decimal number.
    std::string GetIdentifier() const override;
    // Replaces all fields of the section: those that the message doesn't contain become 0, false or empty. Then calls
    // the section's function Derive, if it has one.
    void UpdateData(const AnyMessage& data) override;
};

// Base class for a section of GameData that has the same fields as its server message. The section's constructor sets
// their initial values:
//   GameData_DailyRewards() : PlainSection({.resetProgressOnDaySkip = true}) {}
template <class Message, class Section> struct PlainSection : Message, PayloadNetworkMessage<Message, Section> {
    PlainSection(Message initial = {}) : Message(std::move(initial)) {}
};
