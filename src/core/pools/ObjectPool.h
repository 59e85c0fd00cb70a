#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace Quovell {

// Recycles objects of class T. May be used on any thread. Objects keep their old contents when they are handed out
// again.
template <class T> class ObjectPool {
public:
    // Creates objects in advance. Only the first call has an effect.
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
    // Ignores null, objects that do not belong to the pool, and objects that have already been returned.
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
        std::uint64_t handOut = 0; // serial number of the last Spawn of this object; 0 while the object is free
    };
    struct Block {
        std::unique_ptr<Slot[]> slots;
        std::size_t size;
    };
    // Stores the objects in blocks. Each block that Spawn adds doubles the pool, so Find has only a few blocks to
    // search.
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
    // Gives access to the state of the pool, and locks the state while this object exists.
    class Locked {
    public:
        State* operator->() const { return &m_state; }

    private:
        static State& GetState() {
            // Don't use Shared<State>(), which works only on the main thread. The state is never destroyed, because
            // objects may still be returned to the pool while the program ends.
            static State& state = *new State;
            return state;
        }
        State& m_state = GetState();
        std::lock_guard<std::mutex> m_lock{m_state.mutex};
    };
};

}

using Quovell::ObjectPool;
