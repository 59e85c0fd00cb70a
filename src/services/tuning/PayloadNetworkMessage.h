#pragma once
#include "core/payloads/IPayload.h"
#include "engine/base/Type.h"

class AnyMessage;

// The base of a section of the configuration that one kind of message fills. A section's initial values hold until its
// first message; from then on, what the message leaves out is 0, false or empty.
// The source file lists all sections, so that those who read one need not know its message.
template <class Message, class Section> struct PayloadNetworkMessage : Quovell::IPayload<const AnyMessage&> {
    // The decimal text of the message's id.
    std::string GetIdentifier() const override;
    // Fills the described fields. A section may then work out more in `void Derive(const Message&)`.
    void UpdateData(const AnyMessage& data) override;
};

// A section with the very fields of its message, which are declared there alone. It gives them their initial values:
//   GameData_DailyRewards() : PlainSection({.resetProgressOnDaySkip = true}) {}
template <class Message, class Section> struct PlainSection : Message, PayloadNetworkMessage<Message, Section> {
    PlainSection(Message initial = {}) : Message(std::move(initial)) {}
};
