#include "engine/scene/CallbackList.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

// Limits for the calls that run inside one another, for example because an authored call raises an event that has
// authored calls too. Without them, two calls that lead to each other would never end.
constexpr int deepestCall = 50, mostNestedCalls = 10'000;

struct RunningCalls {
    int depth = 0, count = 0;
};

// A function call as the content files write it, for example the action of a button.
struct WrittenCall {
    Ref<Tracked> target;
    std::string component, call;
    DESCRIBE(WrittenCall, void, target, component, call)
};

// Returns the objects and components on which the function `written.call` is looked for, in the order of the search.
// The first of them that has this function becomes the target of the call.
std::vector<Tracked*> Candidates(const WrittenCall& written, Ref<Tracked> holder) {
    if (written.target && !written.target.As<Object>()) return {written.target.Get()};
    const Ref<Component> own = holder.As<Component>();
    if (!written.target && !own) return holder ? std::vector{holder.Get()} : std::vector<Tracked*>();

    const Type* wanted = written.component.empty() ? &Component::s_type : Type::Find(written.component);
    std::vector<Tracked*> candidates;
    Ref<Object> object = written.target ? written.target.As<Object>() : own->GetObject();
    for (; object; object = written.target ? nullptr : object->Parent()) {
        for (Component* component : object->Components())
            if (wanted && component->GetType().IsA(*wanted)) candidates.push_back(component);
        if (written.component.empty()) candidates.push_back(object.Get());
    }
    return candidates;
}

void LoadArgument(AuthoredCall& call, const Shape& parameter, const Authored& data, Loader& loader) {
    using enum Shape::Kind;
    if (parameter.kind == Text) {
        call.argument = data.text;
        return;
    }
    if (parameter.kind == Record || parameter.kind == Opaque || parameter.element)
        return loader.Mistake(data,
                              fmt::format("{} takes a {}, which cannot be given here", call.operation, parameter.name));

    // Room for one function argument, such as a number, a Vector3 or a Ref. For each of these types, bytes of 0 are a
    // valid value.
    alignas(std::max_align_t) std::byte field[sizeof(Ref<Tracked>)]{};
    loader.Load(field, parameter, data);
    if (parameter.kind == Reference) call.objectArgument = parameter.target(field);
    else call.argument.Read(field, parameter);
}

}

void LoadAuthored(AuthoredCall& call, const Authored& data, Loader& loader) {
    WrittenCall written{.call = data.text};
    const std::size_t mistakes = loader.Mistakes().size();
    if (!data.IsText()) {
        Authored keys = data;
        std::erase_if(keys.items, [](const Authored& item) { return item.name == "with"; });
        loader.Load(written, keys);
    }
    if (data.IsEmpty() || loader.Mistakes().size() != mistakes) return;

    std::vector<std::string_view> known;
    for (Tracked* candidate : Candidates(written, loader.Holder())) {
        const BoundMember bound = FindMember(*candidate, written.call);
        if (!bound || bound.member->IsField()) {
            if (const Type* type = candidate->DescribedType())
                type->ForEachMember(DescribedPart(*candidate), [&](BoundMember other) {
                    if (!other.member->IsField()) known.push_back(other.member->name);
                });
            continue;
        }
        if (!loader.MayReach(*candidate, written.call, data)) return;
        call = {candidate, written.call};
        const Authored* with = data.Find("with");
        if (with && bound.member->parameters.size() != 1)
            loader.Mistake(*with, written.call + " does not take one argument");
        else if (with) LoadArgument(call, bound.member->parameters.front()(), *with, loader);
        return;
    }
    loader.Unknown(data, "operation", written.call, known);
}

void AuthoredCall::operator()(std::span<const Value> arguments) const {
    RunningCalls& running = Shared<RunningCalls>();
    if (running.depth == 0) running.count = 0;
    if (!target || running.count > mostNestedCalls) return;
    if (running.depth == deepestCall || ++running.count > mostNestedCalls) {
        running.count = mostNestedCalls + 1; // refuses all others too, until the outermost call has ended
        return LogError("authored calls of {} lead to each other without an end", operation);
    }
    ++running.depth;
    const Finally end([&] { --running.depth; });

    const Value fixed = objectArgument ? Value(objectArgument) : argument;
    if (!fixed.IsNone() || arguments.empty()) arguments = {&fixed, 1};
    const BoundMember bound = FindMember(*target, operation);
    if (bound && !bound.Call(arguments)) LogError("the arguments of an authored call do not fit {}", operation);
}

}
