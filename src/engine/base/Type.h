#pragma once
#include "engine/base/Value.h"
#include <functional>
#include <span>
#include <string_view>
#include <typeinfo>

// DESCRIBE(PauseScreen, MenuRoot, m_resumeButton, m_delay, Action_QuitRun) stands last in a class. It names the fields
// that authored data fills, copies take along and records save, and the operations that are used by name. A class
// without a described base has the base void.
// Every described Tracked class has REGISTER_TYPE(PauseScreen); in its source file. Plain records need none.
#define DESCRIBE(Class, Base, ...)                                                                                     \
public:                                                                                                                \
    using DescribedClass = Class;                                                                                      \
    using DescribedBase = Base;                                                                                        \
    [[maybe_unused]] static const ::engine::Type s_type;                                                               \
    _Pragma("clang diagnostic push") _Pragma("clang diagnostic ignored \"-Winconsistent-missing-override\"")           \
        const ::engine::Type*                                                                                          \
        DescribedType() const {                                                                                        \
        return ::engine::TrackedType<DescribedClass>();                                                                \
    }                                                                                                                  \
_Pragma("clang diagnostic pop") private : friend struct ::engine::Type;                                                \
    template <class T_> static constexpr auto DescribedMembers() {                                                     \
        return ::engine::Type::List<T_ ENGINE_EACH(__VA_ARGS__)>(#__VA_ARGS__);                                        \
    }
#define REGISTER_TYPE(...) const ::engine::Type __VA_ARGS__::s_type(static_cast<__VA_ARGS__*>(nullptr))

// DOWNLOADABLE(Gate, Action_Open); below REGISTER_TYPE allows a downloaded bundle to hold gates, with any values in
// their fields, and to call Action_Open on them. A bundle that uses another class or operation is refused.
// A clip calls an operation on every component that has it. So if one downloadable class offers an operation, the
// others that have one of that name must offer it too.
#define DOWNLOADABLE(Class, ...)                                                                                       \
    [[maybe_unused]] static const bool ENGINE_JOIN(isDownloadable, __LINE__) = Class::s_type.Offer(#__VA_ARGS__)
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
#define ENGINE_JOIN_(a, b) a##b

// , &T_::first, &T_::second and so on
#define ENGINE_EACH(...) __VA_OPT__(ENGINE_SCAN(ENGINE_SCAN(ENGINE_SCAN(ENGINE_SCAN(ENGINE_1(__VA_ARGS__))))))
#define ENGINE_SCAN(...) ENGINE_SCAN_(ENGINE_SCAN_(ENGINE_SCAN_(ENGINE_SCAN_(__VA_ARGS__))))
#define ENGINE_SCAN_(...) __VA_ARGS__
#define ENGINE_1(name, ...) , &T_::name __VA_OPT__(ENGINE_2(__VA_ARGS__))
#define ENGINE_2(name, ...) , &T_::name __VA_OPT__(ENGINE_3(__VA_ARGS__))
#define ENGINE_3(name, ...) , &T_::name __VA_OPT__(ENGINE_4(__VA_ARGS__))
#define ENGINE_4(name, ...) , &T_::name __VA_OPT__(ENGINE_5(__VA_ARGS__))
#define ENGINE_5(name, ...) , &T_::name __VA_OPT__(ENGINE_6(__VA_ARGS__))
#define ENGINE_6(name, ...) , &T_::name __VA_OPT__(ENGINE_AGAIN ENGINE_PARENS(__VA_ARGS__))
#define ENGINE_AGAIN() ENGINE_1
#define ENGINE_PARENS ()

namespace engine {

class Component;

// None for a plain record, whose description is compiled only where somebody asks for it with TypeOf.
template <class T> const Type* TrackedType() {
    if constexpr (std::is_base_of_v<Tracked, T>) return &T::s_type;
    else return nullptr;
}

// A described field or operation.
struct Member {
    bool IsField() const { return field; }
    // Fields, and operations that take nothing and answer something.
    bool IsReadable() const { return shape && parameters.empty(); }

    std::string_view name;
    const Shape& (*shape)() = nullptr; // of the field, or of the operation's answer
    void* (*field)(void* object) = nullptr;
    // False, without a call, if the arguments do not fit. Those beyond the parameters are left over.
    bool (*call)(void* object, std::span<const Value> arguments, Value* answer) = nullptr;
    std::span<const Shape& (*const)()> parameters;
};

// A member together with the part of an object that has it. Not to be kept: NamedMember is made for that.
struct BoundMember {
    explicit operator bool() const { return member; }
    void* Field() const { return member->field(part); }
    bool Call(std::span<const Value> arguments = {}, Value* answer = nullptr) const {
        return member && member->call && member->call(part, arguments, answer);
    }

    const Member* member = nullptr;
    void* part = nullptr;
};

// What is known of a class at run time: its own members, and where to find those of its base.
struct Type {
    // The steps and notices that a component class overrides.
    enum Overridden : std::uint8_t { FixedUpdate = 1, Update = 2, LateUpdate = 4, Moved = 8, Hierarchy = 16 };

    template <class T> [[gnu::cold]] explicit Type(T*);
    Type(const Type&) = delete;

    // Registered classes by their full name, else by their short one.
    static const Type* Find(std::string_view name);
    static std::span<const Type* const> All(); // sorted by full name
    std::vector<const Type*> Subclasses() const;

    std::string_view ShortName() const;
    bool IsA(const Type& other) const {
        for (const Type* type = this; type; type = type->base)
            if (type == &other) return true;
        return false;
    }

    // `object` is of exactly this class. A field's "m_" may be left out.
    BoundMember FindMember(std::string_view memberName, void* object) const;
    // Those of the base classes first, each class's in declared order.
    template <class Visit> void ForEachMember(void* object, const Visit& visit) const {
        if (base) base->ForEachMember(toBase(object), visit);
        for (const Member& member : members) visit(BoundMember{&member, object});
    }
    template <class Visit> void ForEachField(void* object, const Visit& visit) const {
        ForEachMember(object, [&](BoundMember bound) {
            if (bound.member->IsField()) visit(*bound.member, bound.Field());
        });
    }
    void CopyFields(void* to, const void* from) const;

    // What its DOWNLOADABLE says; the operations offered by its base classes count too.
    bool IsDownloadable() const;
    bool Offers(std::string_view operation) const;
    bool Offer(std::string_view operations) const;

    std::string name; // in full, with points: "Quovell.Spline"
    std::span<const Member> members;
    const Type* base = nullptr;
    void* (*toBase)(void* object) = nullptr;
    Tracked* (*make)() = nullptr; // none for records and abstract classes
    // A record's own OnBeforeWriting() and OnAfterReading(), for whoever saves it.
    void (*beforeWriting)(void* object) = nullptr;
    void (*afterReading)(void* object) = nullptr;
    std::uint8_t overridden = 0;

    template <class T, auto... Pointers>
    static constexpr std::array<Member, sizeof...(Pointers)> List([[maybe_unused]] std::string_view names) {
        return {Row<T, Pointers>(TakeName(names), Pointers)...};
    }

private:
    void Register();
    // Takes the first name off a list such as "m_door, m_speed".
    static constexpr std::string_view TakeName(std::string_view& names) {
        const std::string_view first = names.substr(0, names.find(','));
        names.remove_prefix(std::min(first.size() + 2, names.size()));
        return first;
    }

    // How an argument is held until the call: an object by reference, a text of its own.
    template <class P, class Plain = std::remove_cvref_t<P>>
    using Held = std::conditional_t<std::is_base_of_v<Tracked, Plain>, Ref<Plain>,
                                    std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>>;
    template <class... Parameters>
    static constexpr std::array<const Shape& (*)(), sizeof...(Parameters)> shapes{&ShapeOf<Held<Parameters>>...};

    template <class P> static decltype(auto) Pass(Held<P>& held) {
        if constexpr (std::is_base_of_v<Tracked, std::remove_cvref_t<P>>) return *held;
        else return (held);
    }
    template <class T, auto Operation, class Answer, class... Parameters>
    static bool CallOn(void* object, std::span<const Value> arguments, [[maybe_unused]] Value* answer) {
        if (arguments.size() < sizeof...(Parameters)) return false;
        return [&](Held<Parameters>... held) {
            [[maybe_unused]] const Value* argument = arguments.data();
            if (!(argument++->Write(&held, ShapeOf<Held<Parameters>>()) && ...)) return false;
            T& self = *static_cast<T*>(object);
            if constexpr (std::is_void_v<Answer>) {
                (self.*Operation)(Pass<Parameters>(held)...);
            } else {
                const Held<Answer>& given =
                    static_cast<const Held<Answer>&>(Held<Answer>((self.*Operation)(Pass<Parameters>(held)...)));
                if (answer) answer->Read(&given, ShapeOf<Held<Answer>>());
            }
            return true;
        }(Held<Parameters>()...);
    }
    template <class T, auto Operation, class Answer, class... Parameters>
    static constexpr Member OperationRow(std::string_view name) {
        Member row{
            .name = name, .call = &CallOn<T, Operation, Answer, Parameters...>, .parameters = shapes<Parameters...>};
        if constexpr (!std::is_void_v<Answer>) row.shape = &ShapeOf<Held<Answer>>;
        return row;
    }
    template <class T, auto Operation, class Owner, class Answer, class... Parameters>
    static constexpr Member Row(std::string_view name, Answer (Owner::*)(Parameters...)) {
        return OperationRow<T, Operation, Answer, Parameters...>(name);
    }
    template <class T, auto Operation, class Owner, class Answer, class... Parameters>
    static constexpr Member Row(std::string_view name, Answer (Owner::*)(Parameters...) const) {
        return OperationRow<T, Operation, Answer, Parameters...>(name);
    }
    template <class T, auto Field, class Owner, class F>
        requires(!std::is_function_v<F>)
    static constexpr Member Row(std::string_view name, F Owner::*) {
        return {name, &ShapeOf<F>, [](void* object) -> void* { return &(static_cast<T*>(object)->*Field); }};
    }
    template <class Owner, class F> static constexpr int Overrides(F Owner::*, Overridden bit) {
        return std::is_same_v<Owner, Component> ? 0 : bit;
    }
};

// The C++ name with points for "::", and without the engine's own namespace.
std::string DottedName(std::string_view cppName);
// Of any class, described or not: "ZoltVrisk.Server.Event"
template <class T> const std::string& FullName() {
    static const std::string name = DottedName(CppName<T>());
    return name;
}
std::string FullNameOf(const std::type_info& type);

template <class T> Type::Type(T*) : name(DottedName(CppName<T>())) {
    static constexpr auto rows = T::template DescribedMembers<T>();
    members = {rows.data(), rows.size()};
    if constexpr (Described<typename T::DescribedBase>) {
        using Base = typename T::DescribedBase::DescribedClass;
        base = &TypeOf<Base>();
        toBase = [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); };
    }
    if constexpr (requires(T& record) { record.OnBeforeWriting(); })
        beforeWriting = [](void* object) { static_cast<T*>(object)->OnBeforeWriting(); };
    if constexpr (requires(T& record) { record.OnAfterReading(); })
        afterReading = [](void* object) { static_cast<T*>(object)->OnAfterReading(); };
    if constexpr (std::is_base_of_v<Tracked, T>) {
        if constexpr (requires { new T; }) make = []() -> Tracked* { return new T(); };
        Register();
    }
    if constexpr (std::is_base_of_v<Component, T>) {
        // A step that cannot be named from here is a private override in a base.
        const auto has = [](auto own, Overridden bit) -> int {
            if constexpr (requires { own(static_cast<T*>(nullptr)); })
                return Overrides(own(static_cast<T*>(nullptr)), bit);
            else return bit;
        };
        overridden = has([]<class U>(U*) -> decltype(&U::OnFixedUpdate) { return nullptr; }, FixedUpdate) |
                     has([]<class U>(U*) -> decltype(&U::OnUpdate) { return nullptr; }, Update) |
                     has([]<class U>(U*) -> decltype(&U::OnLateUpdate) { return nullptr; }, LateUpdate) |
                     has([]<class U>(U*) -> decltype(&U::OnMoved) { return nullptr; }, Moved) |
                     has([]<class U>(U*) -> decltype(&U::OnHierarchyChanged) { return nullptr; }, Hierarchy);
    }
}

template <Described T> const Type& TypeOf() {
    if constexpr (std::is_base_of_v<Tracked, T>) {
        return T::s_type;
    } else {
        static const Type type(static_cast<typename T::DescribedClass*>(nullptr));
        return type;
    }
}

// A member of a tracked object's actual class.
BoundMember FindMember(Tracked& object, std::string_view name);
// The object as its description sees it.
void* DescribedPart(Tracked& object);
// Calls `visit` with every Ref<T> in a field, through lists and records.
void ForEachReference(void* field, const Shape& shape, const std::function<void(void* field, const Shape&)>& visit);

}
