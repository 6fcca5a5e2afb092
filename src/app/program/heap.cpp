#include "app/program/heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstddef>
#include <cstdlib>

namespace app {

void PrepareHeap() {
    constexpr int Room = 256 << 20;
    // Large blocks come from the heap too, and the room stays with it. It takes no memory until it is used.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 2 * Room);
    void* const room = std::aligned_alloc(static_cast<std::size_t>(sysconf(_SC_PAGESIZE)), Room);
    if (room) madvise(room, Room, MADV_HUGEPAGE);
    std::free(room);
}

}  // namespace app
