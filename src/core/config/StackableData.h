#pragma once
#include "core/Engine.h"
#include <any>

namespace Quovell {

// Identifies one layer of a StackableData.
enum class StackableDataHandle : std::uint32_t { None };

// Stores values by id, in several layers. By default, reading an id returns the value from the newest layer.
// SetRetrievalOperation can choose another result, such as the sum.
class StackableData {
public:
    ENUMERATION(RetrievalOperation, Base, Latest, LogicalAnd, LogicalOr, Multiply, Addition)
    enum class OperationAction { Continue, EarlyExit };
    static constexpr auto DefaultRetrievalOperation = RetrievalOperation::Latest;

    // Combines `value` with `result`, and stores the outcome in `result`. Called for each value, the newest first. In
    // the first call, `result` is empty.
    template <class T> using Operation = OperationAction (*)(const T& value, std::optional<T>& result);
    // Sets the functions that combine several values of type T into one result, such as their sum. A null argument
    // keeps the earlier function.
    template <class T>
    static void RegisterTypeOperations(Operation<T> logicalAnd, Operation<T> logicalOr = nullptr,
                                       Operation<T> multiply = nullptr, Operation<T> add = nullptr);

    StackableData() : m_base(CreateOverride()) {}

    // Adds an empty layer for values, above all other layers.
    StackableDataHandle CreateOverride();
    template <class T> StackableDataHandle AddOverride(int id, T value) {
        const StackableDataHandle handle = CreateOverride();
        AddOverride(handle, id, std::move(value));
        return handle;
    }
    template <class T> void AddOverride(StackableDataHandle handle, int id, T value) {
        Store(handle, id, std::move(value));
    }
    template <class T> void SetBaseValue(int id, T value) { AddOverride(m_base, id, std::move(value)); }
    template <class T> void SetBaseValue(int id, T value, RetrievalOperation operation) {
        SetBaseValue(id, std::move(value));
        SetRetrievalOperation<T>(id, operation);
    }
    void ClearOverrides(StackableDataHandle handle); // removes all values added with `handle`; the handle stays valid
    // Removes the handle, and all values added with it. Does nothing if the handle is unknown.
    void RemoveOverrides(StackableDataHandle handle);
    template <class T> void SetRetrievalOperation(int id, RetrievalOperation operation, T defaultValue = {}) {
        ChooseOperation(id, operation, std::move(defaultValue));
    }

    bool HasData(int id) const; // true if a value is stored for this id, whatever its type
    template <class T> T GetOverride(StackableDataHandle handle, int id) {
        const T* value = std::any_cast<T>(FindOverride(handle, id));
        return value ? *value : T();
    }
    // Returns the value for this id, or nothing if there is no value of type T. Read an id with one type only: after a
    // read of another type, there is no value until the id changes. If `updateCacheIfDirty` is false, the value may be
    // outdated.
    template <class T> std::optional<T> TryGet(int id, bool updateCacheIfDirty = true);
    template <class T> T Get(int id, bool updateCacheIfDirty = true, T defaultOutput = {}) {
        return TryGet<T>(id, updateCacheIfDirty).value_or(std::move(defaultOutput));
    }
    // Returns all values of type T that are stored for this id: first the base value, then the overrides in the order
    // of their creation.
    template <class T> std::vector<T> GetStack(int id) const {
        std::vector<T> stack;
        for (const Layer& layer : m_layers)
            if (const T* value = std::any_cast<T>(layer.Find(id))) stack.push_back(*value);
        return stack;
    }
    template <class T> T GetStack(int id, const auto& combine) const { return combine(GetStack<T>(id)); }

    Listeners<int>& OnDataUpdated() { return m_onDataUpdated; }

private:
    struct Layer {
        const std::any* Find(int id) const;

        StackableDataHandle handle;
        std::vector<std::pair<int, std::any>> values;
    };
    struct Cached {
        std::any value;
        RetrievalOperation operation = DefaultRetrievalOperation;
        bool isDirty = false;
    };
    // For each type of value, the functions that combine several values into one, for example by addition.
    struct Operations {
        Operations();
        template <class T> void Add(RetrievalOperation kind, Operation<T> operation) {
            if (operation) table[{CppName<T>(), kind}] = operation;
        }
        const std::any& Get(std::string_view type, RetrievalOperation kind) const;

        // The string is the name of a type T. The std::any contains the Operation<T> that combines several values into
        // one.
        std::map<std::pair<std::string_view, RetrievalOperation>, std::any> table;
    };

    template <class T> std::optional<T> Compute(int id, RetrievalOperation operation) const;
    Layer* FindLayer(StackableDataHandle handle, std::string_view attempt);
    const std::any* FindOverride(StackableDataHandle handle, int id);
    void Store(StackableDataHandle handle, int id, std::any value);
    void ChooseOperation(int id, RetrievalOperation operation, std::any defaultValue);
    void NoteChanged(int id);

    std::vector<Layer> m_layers; // oldest first
    StackableDataHandle m_base;
    std::map<int, Cached> m_cache;
    Listeners<int> m_onDataUpdated;
};

template <class T>
void StackableData::RegisterTypeOperations(Operation<T> logicalAnd, Operation<T> logicalOr, Operation<T> multiply,
                                           Operation<T> add) {
    Operations& operations = Shared<Operations>();
    operations.Add<T>(RetrievalOperation::LogicalAnd, logicalAnd);
    operations.Add<T>(RetrievalOperation::LogicalOr, logicalOr);
    operations.Add<T>(RetrievalOperation::Multiply, multiply);
    operations.Add<T>(RetrievalOperation::Addition, add);
}

template <class T> std::optional<T> StackableData::TryGet(int id, bool updateCacheIfDirty) {
    const auto cached = m_cache.find(id);
    const bool isCached = cached != m_cache.end();
    const T* last = isCached ? std::any_cast<T>(&cached->second.value) : nullptr;
    // If the cached value is up to date, don't search the layers, even if the value is of another type.
    if (!updateCacheIfDirty || (isCached && !cached->second.isDirty)) return last ? std::optional(*last) : std::nullopt;

    const RetrievalOperation operation = isCached ? cached->second.operation : DefaultRetrievalOperation;
    const std::optional<T> result = Compute<T>(id, operation);
    if (result) m_cache[id] = {*result, operation};
    return result;
}

template <class T> std::optional<T> StackableData::Compute(int id, RetrievalOperation operation) const {
    const std::vector<T> stack = GetStack<T>(id);
    if (stack.empty()) return std::nullopt;
    if (operation == RetrievalOperation::Base) return stack.front();
    if (operation == RetrievalOperation::Latest) return stack.back();

    const auto fold = std::any_cast<Operation<T>>(Shared<Operations>().Get(CppName<T>(), operation));
    std::optional<T> result;
    for (auto value = stack.rbegin(); value != stack.rend(); ++value)
        if (fold(*value, result) == OperationAction::EarlyExit) break;
    return result;
}

}
