#include "app/program/heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstddef>
#include <cstdlib>
#include <thread>

namespace app {

namespace {

constexpr int Room = 256 << 20;
// What a game that shows its hub and a battle has in use anyway.
constexpr int Ready = 96 << 20;
constexpr int LargePage = 2 << 20;

// Changes no byte, so the memory may be in use meanwhile. Page by page: others wait for each call to map memory.
void Touch(char* room) {
    for (int at = 0; at < Ready; at += LargePage) madvise(room + at, LargePage, MADV_POPULATE_WRITE);
}

}  // namespace

void PrepareHeap() {
    // Large blocks come from the heap too, and the room stays with it. It takes no memory until it is touched.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 2 * Room);
    auto* const room = static_cast<char*>(std::aligned_alloc(static_cast<std::size_t>(sysconf(_SC_PAGESIZE)), Room));
    if (!room) return;
    madvise(room, Room, MADV_HUGEPAGE);
    std::thread(Touch, room).detach();
    std::free(room);
}

}  // namespace app
