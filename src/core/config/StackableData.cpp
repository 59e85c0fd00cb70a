/*
 * Implements the layered value store and the built-in functions that fold several values into one.
 * Each change to a layer ends in NoteChanged, which marks the cached result as outdated and then
 * calls the listeners; the result itself is computed only at the next read. Layers stay in the
 * order of their creation, which decides what counts as newest.
 */
#include "core/config/StackableData.h"
#include "core/logging/QVOutput.h"

namespace Quovell {
namespace {

using Action = StackableData::OperationAction;

// The counter from which all StackableData objects take new handles, so that every handle is unique.
struct Handles {
    // Incremented before use, so the first handle is 1 and none equals StackableDataHandle::None
    // until the counter wraps.
    std::uint32_t last = 0;
};

Action ExitIf(bool settled) { return settled ? Action::EarlyExit : Action::Continue; }

// An empty result counts as true, so the first value decides. Once the result is false, older
// values can't change it, and the fold stops.
Action And(const bool& value, std::optional<bool>& result) {
    result = result.value_or(true) && value;
    return ExitIf(!*result);
}

Action Or(const bool& value, std::optional<bool>& result) {
    result = result.value_or(false) || value;
    return Action::Continue;
}

// Converts an integer to unsigned, because an overflow of a signed integer would be undefined behaviour.
template <class T> auto Wrapping(const T& value) {
    // For int, 2147483647 + 1 wraps to -2147483648 once the caller converts the sum back to T.
    if constexpr (std::is_integral_v<T>) return std::make_unsigned_t<T>(value);
    else return value;
}

template <class T> bool IsZero(const T& value) { return value == 0; }
// Compares squared lengths, which avoids a square root: a vector shorter than 0.00001 counts as
// zero.
bool IsZero(const Vector3& value) { return glm::dot(value, value) < 0.00001f * 0.00001f; }

template <class T> Action Multiply(const T& value, std::optional<T>& result) {
    result = result ? T(Wrapping(*result) * Wrapping(value)) : value;
    // Zero ends the fold: with 2, 0, 5 from oldest to newest, 5 and 0 are multiplied and 2 is not
    // visited.
    return ExitIf(IsZero(*result));
}

template <class T> Action Sum(const T& value, std::optional<T>& result) {
    result = result ? T(Wrapping(*result) + Wrapping(value)) : value;
    return Action::Continue;
}

}

// These entries exist before RegisterTypeOperations can add its own, so a function registered
// there for the same type and kind replaces the built-in one.
StackableData::Operations::Operations() {
    Add<bool>(RetrievalOperation::LogicalAnd, &And);
    Add<bool>(RetrievalOperation::LogicalOr, &Or);
    // The argument only tells the lambda its type T; its value is not used.
    const auto addArithmetic = [this]<class T>(T) {
        Add<T>(RetrievalOperation::Multiply, &Multiply<T>);
        Add<T>(RetrievalOperation::Addition, &Sum<T>);
    };
    addArithmetic(int());
    addArithmetic(std::int64_t());
    addArithmetic(float());
    addArithmetic(Vector3());
}

const std::any& StackableData::Operations::Get(std::string_view type, RetrievalOperation kind) const {
    if (const auto found = table.find({type, kind}); found != table.end()) return found->second;
    // A kind without a name is reported differently from a known kind that lacks a function for
    // this type. std::out_of_range derives from std::logic_error, so a handler for the latter
    // catches both.
    if (NameOf(kind).empty()) throw std::out_of_range("Retrieval operation not supported");
    const std::string_view word = kind == RetrievalOperation::Multiply   ? "multiplication"
                                  : kind == RetrievalOperation::Addition ? "addition"
                                                                         : NameOf(kind);
    throw std::logic_error(fmt::format("No {} operation available for type: {}", word, type));
}

// Callers may pass the null result straight to std::any_cast, which then also returns null.
const std::any* StackableData::Layer::Find(int id) const {
    for (const auto& [key, value] : values)
        if (key == id) return &value;
    return nullptr;
}

StackableDataHandle StackableData::CreateOverride() {
    m_layers.push_back({StackableDataHandle(++Shared<Handles>().last)});
    return m_layers.back().handle;
}

// The result points into m_layers, so don't keep it while layers are added or removed.
StackableData::Layer* StackableData::FindLayer(StackableDataHandle handle, std::string_view attempt) {
    const auto layer = std::ranges::find(m_layers, handle, &Layer::handle);
    if (layer != m_layers.end()) return &*layer;
    QVOutput::LogError("Attempting to {} StackableDataContainer that has not been created yet", attempt);
    return nullptr;
}

const std::any* StackableData::FindOverride(StackableDataHandle handle, int id) {
    const Layer* layer = FindLayer(handle, "get");
    return layer ? layer->Find(id) : nullptr;
}

void StackableData::Store(StackableDataHandle handle, int id, std::any value) {
    Layer* layer = FindLayer(handle, "update");
    if (!layer) return;
    // A layer holds at most one value per id. Replacing it leaves the layer's place in the order
    // unchanged, so newer layers still win.
    const auto former = std::ranges::find(layer->values, id, &std::pair<int, std::any>::first);
    if (former == layer->values.end()) layer->values.emplace_back(id, std::move(value));
    else former->second = std::move(value);
    NoteChanged(id);
}

void StackableData::ClearOverrides(StackableDataHandle handle) {
    Layer* layer = FindLayer(handle, "clear");
    if (!layer) return;
    // The layer is emptied before the first listener runs, and the loop walks the detached values,
    // so a listener may store into this layer again.
    for (const auto& [id, value] : std::exchange(layer->values, {})) NoteChanged(id);
}

void StackableData::RemoveOverrides(StackableDataHandle handle) {
    const auto layer = std::ranges::find(m_layers, handle, &Layer::handle);
    if (layer == m_layers.end()) return;
    // Keeps the values past the erasure, because their ids are needed to notify listeners after
    // the layer is gone.
    const auto values = std::move(layer->values);
    m_layers.erase(layer);
    for (const auto& [id, value] : values) NoteChanged(id);
}

void StackableData::ChooseOperation(int id, RetrievalOperation operation, std::any defaultValue) {
    // The default value is used only if the id has no cache entry yet; an existing entry keeps its
    // cached value.
    const auto [cached, isNew] = m_cache.try_emplace(id, Cached{std::move(defaultValue), operation});
    if (!isNew && cached->second.operation == operation) return;
    cached->second.operation = operation;
    NoteChanged(id);
}

bool StackableData::HasData(int id) const {
    return std::ranges::any_of(m_layers, [&](const Layer& layer) { return layer.Find(id) != nullptr; });
}

void StackableData::NoteChanged(int id) {
    // Must come before the listeners, so that one that reads the id gets a new result. An id
    // without an entry needs no mark, since TryGet computes it anyway.
    if (const auto cached = m_cache.find(id); cached != m_cache.end()) cached->second.isDirty = true;
    m_onDataUpdated(id);
}

}
