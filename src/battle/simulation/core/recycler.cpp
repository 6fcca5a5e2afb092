#include "battle/simulation/core/recycler.h"

#include <array>
#include <new>

#if defined(__SANITIZE_ADDRESS__)
#define BATTLE_PLAIN_HEAP 1
#elif defined(__has_feature)
#if __has_feature(address_sanitizer)
#define BATTLE_PLAIN_HEAP 1
#endif
#endif

namespace battle {

#if defined(BATTLE_PLAIN_HEAP)

void* Recycler::Take(std::size_t size) {
    return ::operator new(size);
}
void Recycler::Give(void* block, std::size_t) noexcept {
    ::operator delete(block);
}

#else

namespace {

constexpr std::size_t Step = 32;
constexpr std::size_t SizesCount = 128;
/// Several battles' worth. What a hundred at once have needed goes back to the heap.
constexpr std::size_t MostBytesKept = 4 << 20;

struct FreeBlock {
    FreeBlock* Next;
};

/// Returned blocks by size. Every thread has its own, since every battle runs in one thread.
thread_local constinit std::array<FreeBlock*, SizesCount + 1> freeBlocks{};
thread_local constinit std::size_t bytesKept = 0;

/// Gives the blocks back to the heap when the thread ends; later returns go to the heap directly.
struct Cleaner {
    ~Cleaner() {
        IsDone = true;
        for (FreeBlock*& first : freeBlocks) {
            while (first) ::operator delete(std::exchange(first, first->Next));
        }
    }
    static inline thread_local constinit bool IsDone = false;
};

}  // namespace

void* Recycler::Take(std::size_t size) {
    const std::size_t index = (size + Step - 1) / Step;
    if (index > SizesCount) return ::operator new(size);
    if (FreeBlock* block = freeBlocks[index]) {
        freeBlocks[index] = block->Next;
        bytesKept -= index * Step;
        return block;
    }
    static thread_local Cleaner cleaner;
    (void)cleaner;
    return ::operator new(index* Step);
}

void Recycler::Give(void* block, std::size_t size) noexcept {
    const std::size_t index = (size + Step - 1) / Step;
    if (index == 0 || index > SizesCount || bytesKept >= MostBytesKept || Cleaner::IsDone) {
        ::operator delete(block);
        return;
    }
    bytesKept += index * Step;
    freeBlocks[index] = ::new (block) FreeBlock{freeBlocks[index]};
}

#endif

}  // namespace battle
