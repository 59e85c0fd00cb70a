#include "engine/base/Tracked.h"
#include "engine/base/Routine.h"
#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

// Bit N is set while the object with the number N exists. Bit 1 is always set, for callbacks without an object. When
// the array is full, Life::Begin() replaces it by a larger one.
constinit std::uint64_t s_firstBits[4096]{0b10};
constinit std::size_t s_words = std::size(s_firstBits);
constinit std::uint32_t s_nextLife = 2;

}

constinit std::uint64_t* Life::s_bits = s_firstBits;

std::uint32_t Life::Begin() {
    const std::uint32_t life = s_nextLife++;
    if (life / 64 == s_words) {
        // Enlarge the array, which has one bit for each object ever created. It never shrinks, but 1 MB is enough for 8
        // million objects.
        auto* grown = new std::uint64_t[s_words * 4]();
        std::copy_n(s_bits, s_words, grown);
        if (s_bits != s_firstBits) delete[] s_bits;
        s_bits = grown;
        s_words *= 4;
    }
    s_bits[life / 64] |= std::uint64_t(1) << life % 64;
    return life;
}

void Tracked::operator delete(Tracked* object, std::destroying_delete_t, std::size_t size) {
    object->End();
    void* memory = dynamic_cast<void*>(object);
    object->~Tracked();
    Memory::GiveBack(memory, size);
}

void Tracked::End() {
    EndLife();
    while (RoutineTie* tie = m_routines) {
        tie->Untie();
        tie->call->Orphan();
    }
}

void ThrowMissing() { throw std::logic_error("the object is gone or was never set"); }

}
