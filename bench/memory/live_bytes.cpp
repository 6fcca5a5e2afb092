// The C library's own figure won't do: it counts the freed blocks that each thread keeps at hand, and so creeps up by
// kilobytes while nothing grows. This program has its own front to the heap instead, which notes each block's size.

#include "live_bytes.h"

#include <malloc.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>

extern "C" void* __libc_memalign(std::size_t alignment, std::size_t size);
extern "C" void __libc_free(void* block);

namespace {

// Lies right before its block.
struct Note {
    void* Start;
    std::size_t Size;
};

constinit std::atomic<std::int64_t> live{0};

Note& NoteOf(void* block) {
    return static_cast<Note*>(block)[-1];
}

}  // namespace

std::int64_t LiveBytes() {
    return live;
}

extern "C" {

void* memalign(std::size_t alignment, std::size_t size) noexcept {
    const std::size_t front = std::max(alignment, sizeof(Note));
    void* const start = size <= SIZE_MAX - front ? __libc_memalign(front, front + size) : nullptr;
    if (!start) return nullptr;
    void* const block = static_cast<char*>(start) + front;
    NoteOf(block) = {start, size};
    live += static_cast<std::int64_t>(size);
    return block;
}

void free(void* block) noexcept {
    if (!block) return;
    live -= static_cast<std::int64_t>(NoteOf(block).Size);
    __libc_free(NoteOf(block).Start);
}

std::size_t malloc_usable_size(void* block) noexcept {
    return block ? NoteOf(block).Size : 0;
}

void* malloc(std::size_t size) noexcept {
    return memalign(1, size);
}

void* aligned_alloc(std::size_t alignment, std::size_t size) noexcept {
    return memalign(alignment, size);
}

int posix_memalign(void** block, std::size_t alignment, std::size_t size) noexcept {
    *block = memalign(alignment, size);
    return *block ? 0 : ENOMEM;
}

void* calloc(std::size_t count, std::size_t size) noexcept {
    void* const block = size == 0 || count <= SIZE_MAX / size ? memalign(1, count * size) : nullptr;
    return block ? std::memset(block, 0, count * size) : nullptr;
}

void* realloc(void* block, std::size_t size) noexcept {
    void* const moved = memalign(1, size);
    if (moved && block) {
        std::memcpy(moved, block, std::min(size, NoteOf(block).Size));
        free(block);
    }
    return moved;
}
}
