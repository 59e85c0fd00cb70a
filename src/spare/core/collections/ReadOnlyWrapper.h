#pragma once
#include "core/collections/ListExtensions.h"

namespace Quovell {

// Holds a list that only the owner of the wrapper can change. Other code gets a read-only reference from
// ReadOnlyCollection().
template <class T> class ReadOnlyWrapper {
public:
    ReadOnlyWrapper() = default;
    explicit ReadOnlyWrapper(std::size_t capacity) { SetCapacity(capacity); }

    const std::vector<T>& ReadOnlyCollection() const { return m_list; }
    int Count() const { return int(m_list.size()); }
    std::size_t Capacity() const { return m_list.capacity(); }
    bool Contains(const T& item) const { return ReadOnlyListExtensions::Contains(m_list, item); }
    T operator[](int index) const { return Has(index) ? m_list[index] : T(); }

    void SetCapacity(std::size_t capacity) { m_list.reserve(capacity); }
    void Set(int index, T item) {
        if (Has(index)) m_list[index] = std::move(item);
    }
    void Add(T item) { m_list.push_back(std::move(item)); }
    bool AddUnique(const T& item) { return ListExtensions::AddUnique(m_list, item); }
    void AddRange(const auto& items) { CollectionExtensions::AddRange(m_list, items); }
    // Removes only the first item that is equal to `item`. Returns false if there is none.
    bool Remove(const T& item) {
        const int index = int(std::ranges::find(m_list, item) - m_list.begin());
        const bool found = Has(index);
        RemoveAt(index);
        return found;
    }
    void RemoveAt(int index) {
        if (Has(index)) m_list.erase(m_list.begin() + index);
    }
    void Clear() { m_list.clear(); }
    void Sort(const auto& isLess) { std::ranges::stable_sort(m_list, isLess); }

private:
    bool Has(int index) const { return ArrayExtensions::IsIndexValid(m_list, index); }

    std::vector<T> m_list;
};

}

using Quovell::ReadOnlyWrapper;
