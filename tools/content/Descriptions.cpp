/*
 * Writes a plain text that describes the known types, then the message types, then the root
 * classes of LoadEvent. One Description collects everything, so a shape explained under a type
 * isn't explained again under a later type or message. The order of the text thus decides where an
 * explanation stands.
 */
#include "content/Descriptions.h"
#include "common/events/LoadEvent.h"
#include "common/messages/MessageType.h"
#include "engine/base/Type.h"
#include "progress/liveevents/EffectLoader.h"
#include <set>

namespace content {
namespace {

class Description {
public:
    void Add(const Type& type);
    void Add(const MessageType& type);
    void AddLine(std::string_view text) { m_text.append(text) += '\n'; }
    std::string Take() { return std::move(m_text); }

private:
    void AddMember(std::string_view name, const Shape* shape);
    void Explain(const Shape& shape);

    std::string m_text;
    std::set<const Shape*> m_explained;
};

// Explain calls this for records, in the middle of another type's members. The record's lines then
// follow the member that first uses it, and the outer type's remaining members come after them.
void Description::Add(const Type& type) {
    AddLine(fmt::format("{}: {}", type.name, type.base ? type.base->name : ""));
    if (type.IsDownloadable()) AddLine("  is downloadable");
    for (const Member& member : type.members) {
        AddMember(member.name, member.shape ? &member.shape() : nullptr);
        for (const auto parameter : member.parameters) AddMember("with", &parameter());
        if (type.Offers(member.name)) AddLine("  is offered to downloads");
    }
}

void Description::Add(const MessageType& type) {
    AddLine(fmt::format("{}::{} {}", type.Schema(), type.Name(), type.Id()));
    for (const MessageField& field : type.GetFields())
        AddMember(fmt::format("{} {}", field.tag, field.name), field.shape);
    if (ZoltVrisk::Server::EffectLoader::GetCachedEffectData(type.Id())) AddLine("  is an effect");
}

// The shape is null for a member without a value type, which gets a line with its name alone.
void Description::AddMember(std::string_view name, const Shape* shape) {
    AddLine(fmt::format("  {} {}", name, shape ? shape->name : ""));
    if (shape) Explain(*shape);
}

// Adds what the name of a type doesn't tell, such as the members of a record or an enumeration.
void Description::Explain(const Shape& shape) {
    // The shape is noted before its parts are visited. A record that contains a list of itself
    // would otherwise recurse without end.
    if (!m_explained.insert(&shape).second) return;
    if (shape.load) AddLine("  has a form of its own");
    // The element's own name isn't written, just what there is to explain about it.
    if (shape.element) Explain(shape.element());
    if (shape.record) Add(shape.record());
    if (shape.enumeration)
        for (const Enumeration::Member& member : shape.enumeration().Members())
            AddLine(fmt::format("  {} = {}", member.name, member.value));
}

}

std::string Descriptions() {
    Description all;
    for (const Type* type : Type::All()) all.Add(*type);
    for (const MessageType* type : MessageType::All()) all.Add(*type);
    for (const std::string_view root : LoadEvent::RootClasses()) all.AddLine(root);
    return all.Take();
}

}
