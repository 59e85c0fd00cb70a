#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace Quovell {

// Recycles plain objects of one class, for any thread, and owns them for the life of the program. It never resets one.
// The object that came back last goes out first.
template <class T> class ObjectPool {
public:
    // Makes that many up front. Only the first call counts.
    static void InitialisePool(int size) {
        const Locked pool;
        if (std::exchange(pool->initialised, true) || size <= 0) return;
        pool->Grow(size);
    }
    static bool IsInitialised() { return Locked()->initialised; }
    static int UsedObjectCount() {
        const Locked pool;
        return int(pool->size - pool->free.size());
    }

    static T* Spawn() {
        const Locked pool;
        if (pool->free.empty()) pool->Grow(std::max<std::size_t>(pool->size, 1));
        Slot* slot = pool->free.back();
        pool->free.pop_back();
        slot->handOut = ++pool->handOuts;
        return &slot->object;
    }
    // None, a stranger and a second return are ignored.
    static void Despawn(const T* object) {
        const Locked pool;
        if (Slot* slot = pool->Find(object); slot && slot->handOut) pool->Free(*slot);
    }
    static void DespawnAndNullify(T*& object) { Despawn(std::exchange(object, nullptr)); }
    static void DespawnEntirePool() {
        const Locked pool;
        std::vector<Slot*> used;
        for (const Block& block : pool->blocks)
            for (std::size_t i = 0; i < block.size; ++i)
                if (block.slots[i].handOut) used.push_back(&block.slots[i]);
        std::ranges::sort(used, {}, &Slot::handOut);
        for (Slot* slot : used) pool->Free(*slot);
    }

private:
    struct Slot {
        T object{};
        std::uint64_t handOut = 0; // counts up over the whole pool; 0 while free
    };
    struct Block {
        std::unique_ptr<Slot[]> slots;
        std::size_t size;
    };
    // Each new block doubles the pool, so that an address finds its slot in a few steps.
    struct State {
        void Grow(std::size_t count) {
            const Block& block = blocks.emplace_back(Block{std::make_unique<Slot[]>(count), count});
            size += count;
            free.reserve(size);
            for (std::size_t i = 0; i < count; ++i) free.push_back(&block.slots[i]);
        }
        Slot* Find(const T* object) const {
            for (auto block = blocks.rbegin(); block != blocks.rend(); ++block) {
                const std::size_t index = (std::uintptr_t(object) - std::uintptr_t(block->slots.get())) / sizeof(Slot);
                if (index < block->size) return &block->slots[index];
            }
            return nullptr;
        }
        void Free(Slot& slot) {
            slot.handOut = 0;
            free.push_back(&slot);
        }

        std::mutex mutex;
        std::vector<Block> blocks;
        std::vector<Slot*> free;
        std::size_t size = 0;
        std::uint64_t handOuts = 0;
        bool initialised = false;
    };
    // The state, for as long as this holds its lock. It is not Shared, which is for the main thread alone.
    class Locked {
    public:
        State* operator->() const { return &m_state; }

    private:
        static State& GetState() {
            static State& state = *new State; // never destroyed: objects may come back while the program ends
            return state;
        }
        State& m_state = GetState();
        std::lock_guard<std::mutex> m_lock{m_state.mutex};
    };
};

}

using Quovell::ObjectPool;
