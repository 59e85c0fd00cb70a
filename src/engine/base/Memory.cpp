#include "engine/base/Memory.h"
#include <bit>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <unistd.h>
#include <utility>
#if __has_feature(address_sanitizer)
#include <sanitizer/common_interface_defs.h>
#endif

namespace engine::Memory {
namespace {

// With the address sanitizer the pool is off: the sanitizer finds a use of freed memory only if each block comes from
// malloc.
constexpr bool sanitized = __has_feature(address_sanitizer);
constexpr std::size_t largestFitted = 512, largestPooled = 32 * 1024;
constexpr std::size_t grain = 16;
constexpr std::size_t chunkSize = 64 * 1024;

struct FreeBlock {
    FreeBlock* next;
};

// The free memory for blocks of one size. It is never returned to the system, because the game will need it again.
struct SizeClass {
    FreeBlock* free;
    std::byte *untouched, *end;
};

constinit SizeClass s_classes[largestPooled / grain + 1]{};

// Returns the size of a block in units of `grain` bytes. Large sizes are rounded up to a power of two, so that freed
// blocks are reused more often.
constexpr std::size_t Grains(std::size_t size) {
    return ((size > largestFitted ? std::bit_ceil(size) : size) + grain - 1) / grain;
}
constexpr bool IsPooled(std::size_t size) { return size != 0 && size <= largestPooled; }

// Aborts the program if the caller is not on the main thread, because the memory pool has no locks. Only builds with
// the address sanitizer check this.
void RequireMainThread() {
#if __has_feature(address_sanitizer)
    static thread_local const bool isMain = gettid() == getpid();
    if (isMain) return;
    std::fputs("The pool of the main thread is used by another thread.\n", stderr);
    __sanitizer_print_stack_trace();
    std::abort();
#endif
}

}

void* Take(std::size_t size) {
    RequireMainThread();
    if (sanitized) return std::malloc(size);
    if (!IsPooled(size)) return operator new(size);
    SizeClass& blocks = s_classes[Grains(size)];
    if (FreeBlock* block = blocks.free) {
        blocks.free = block->next;
        return block;
    }
    const std::size_t blockSize = Grains(size) * grain;
    if (std::size_t(blocks.end - blocks.untouched) < blockSize) {
        blocks.untouched = static_cast<std::byte*>(operator new(chunkSize));
        blocks.end = blocks.untouched + chunkSize;
    }
    return std::exchange(blocks.untouched, blocks.untouched + blockSize);
}

void GiveBack(void* memory, std::size_t size) noexcept {
    RequireMainThread();
    if (sanitized) return std::free(memory);
    if (!IsPooled(size)) return operator delete(memory);
    SizeClass& blocks = s_classes[Grains(size)];
    blocks.free = new (memory) FreeBlock{blocks.free};
}

}
