#pragma once
#include "engine/base/Value.h"
#include <functional>
#include <span>
#include <string_view>
#include <typeinfo>

// Lets the engine find members of a class by name. Write DESCRIBE(PauseScreen, MenuRoot, m_delay, Action_QuitRun) at
// the end of the class: first the class, then its base class (void if that has no DESCRIBE), then the members. Fields
// in this list can be set in content, copied and saved. Functions in this list can be called by name.
// A class derived from Tracked also needs REGISTER_TYPE(PauseScreen); in its source file.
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

// DOWNLOADABLE(Gate, Action_Open); lets downloaded bundles contain Gate components and call Gate::Action_Open().
// Write it below REGISTER_TYPE(Gate);
#define DOWNLOADABLE(Class, ...)                                                                                       \
    [[maybe_unused]] static const bool ENGINE_JOIN(isDownloadable, __LINE__) = Class::s_type.Offer(#__VA_ARGS__)
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
#define ENGINE_JOIN_(a, b) a##b

// Used by DESCRIBE. Turns a list of names into pointers to members: ENGINE_EACH(a, b) becomes `, &T_::a, &T_::b`.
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

// Gets the value that a called member function has returned. The pointer is only valid during the call.
using AnswerReader = std::function<void(const void* answer, const Shape& shape)>;

// Returns the description of T, or null if T is not derived from Tracked.
template <class T> const Type* TrackedType() {
    if constexpr (std::is_base_of_v<Tracked, T>) return &T::s_type;
    else return nullptr;
}

// A field or member function that is listed in the macro DESCRIBE of a class.
struct Member {
    bool IsField() const { return field; }
    // True for a field, and for a function that has a return type (`shape`) and no parameters.
    bool IsReadable() const { return shape && parameters.empty(); }

    std::string_view name;
    const Shape& (*shape)() = nullptr; // the class member's field type or return type; null for a void function
    void* (*field)(void* object) = nullptr;
    // If the arguments don't fit, returns false without calling the function. Ignores surplus arguments.
    bool (*call)(void* object, std::span<const Value> arguments, const AnswerReader& read) = nullptr;
    std::span<const Shape& (*const)()> parameters;
};

// A member of a certain object. Valid only as long as the object exists, so don't store it: use a NamedMember instead.
struct BoundMember {
    explicit operator bool() const { return member; }
    void* Field() const { return member->field(part); }
    bool Call(std::span<const Value> arguments, const AnswerReader& read) const {
        return member && member->call && member->call(part, arguments, read);
    }
    bool Call(std::span<const Value> arguments = {}, Value* answer = nullptr) const {
        return Call(arguments, [answer](const void* given, const Shape& shape) {
            if (answer) answer->Read(given, shape);
        });
    }

    const Member* member = nullptr;
    void* part = nullptr;
};

// The description of a class at run time: its members, its base class, and how to make an object.
struct Type {
    // Flags for the hooks that a component class can override.
    enum Overridden : std::uint8_t { FixedUpdate = 1, Update = 2, LateUpdate = 4, Moved = 8, Hierarchy = 16 };

    template <class T> [[gnu::cold]] explicit Type(T*);
    Type(const Type&) = delete;

    // Finds a registered class by its full name or its short name.
    static const Type* Find(std::string_view name);
    static std::span<const Type* const> All(); // sorted by full name
    std::vector<const Type*> Subclasses() const;

    std::string_view ShortName() const;
    bool IsA(const Type& other) const {
        for (const Type* type = this; type; type = type->base)
            if (type == &other) return true;
        return false;
    }

    // Finds a member by its name, with or without "m_". `object` must be of exactly this class, not of a subclass.
    BoundMember FindMember(std::string_view memberName, void* object) const;
    // Visits the members of the base classes first, then those of this class in the order of DESCRIBE.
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

    // True if this class itself is marked with the macro DOWNLOADABLE. A marked base class is not enough.
    bool IsDownloadable() const;
    // True if the macro DOWNLOADABLE of this class or of a base class lists the member function, so that downloaded
    // bundles may call it.
    bool Offers(std::string_view operation) const;
    // Lets downloaded bundles use this class and call the member functions that `operations` lists. Always returns
    // true, because the macro DOWNLOADABLE needs a value.
    bool Offer(std::string_view operations) const;

    std::string name; // full name with dots: "Quovell.Spline"
    std::span<const Member> members;
    const Type* base = nullptr;
    void* (*toBase)(void* object) = nullptr;
    Tracked* (*make)() = nullptr; // makes an object of this class; null for records and abstract classes
    // Calls OnBeforeWriting() on a record that will be saved. Null if the record has no such function.
    void (*beforeWriting)(void* object) = nullptr;
    // Calls OnAfterReading() on a record that was loaded. Null if the record has no such function.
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

    // The type in which CallOn() stores an argument for a parameter of type P: a Ref for a Tracked object, a
    // std::string for a std::string_view, or else P without const and reference.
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
    static bool CallOn(void* object, std::span<const Value> arguments, [[maybe_unused]] const AnswerReader& read) {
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
                read(&given, ShapeOf<Held<Answer>>());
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
    // Takes a member function such as &Door::OnUpdate. Returns 0 if Door inherits the function unchanged from
    // Component, or else `bit`.
    template <class Owner, class F> static constexpr int Overrides(F Owner::*, Overridden bit) {
        return std::is_same_v<Owner, Component> ? 0 : bit;
    }
};

// Returns a C++ name with dots for "::", and without the namespace "engine".
std::string DottedName(std::string_view cppName);
// Returns the full name of a class, such as "ZoltVrisk.Server.Event". The class needs no DESCRIBE.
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
        // Returns `bit` if T overrides a hook such as OnUpdate, or else 0. The return type of `own` is the type of
        // &T::OnUpdate.
        const auto has = [](auto own, Overridden bit) -> int {
            if constexpr (requires { own(static_cast<T*>(nullptr)); })
                return Overrides(own(static_cast<T*>(nullptr)), bit);
            // The hook is not accessible, so a base class has overridden it as a private function.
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

// Finds a member of the object's actual class by its name.
BoundMember FindMember(Tracked& object, std::string_view name);
// Returns the address of the most derived object. The functions of Type need this address. It can differ from `&object`
// if the class has several base classes.
void* DescribedPart(Tracked& object);
// Calls `visit` for each Ref<T> in a field, also inside lists and records.
void ForEachReference(void* field, const Shape& shape, const std::function<void(void* field, const Shape&)>& visit);

}
