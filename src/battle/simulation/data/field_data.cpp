/*
 * Turns the description of a portal's samples into what the battle works with. Each sample
 * converts its delays from milliseconds to ticks as it is built; the portal then takes over the
 * list, adds up the enemies and puts the samples in wave order in place. The sort picks insertion
 * sort, quicksort or heap sort by range size and depth and compares nothing but the wave number,
 * so the final order follows from the input order and the waves alone.
 */
#include "battle/simulation/data/field_data.h"

#include <bit>
#include <utility>

#include "battle/simulation/core/constants.h"

namespace battle {

namespace {

int ToTicks(int milliseconds) {
    return (Fix64(milliseconds) * Constants::TicksPerMilSec).ToInt();
}

/// Sorts samples by wave. Samples of one wave can change places, and where they end up decides the battle; that is why
/// this is spelled out instead of left to a library, whose order could change.
class WaveSort {
public:
    explicit WaveSort(std::vector<EnemySampleData>& samples) : samples_(samples) {}

    void Run() {
        const auto count = static_cast<int>(samples_.size());
        if (count < 2) return;
        // Limits the partition levels to twice the bit width of the count: 17 samples have a width
        // of 5, which gives 10 levels. Past that limit Sort turns to HeapSort, so an unlucky input
        // can't cost quadratic time.
        Sort(0, count - 1, 2 * std::bit_width(static_cast<unsigned>(count)));
    }

private:
    static constexpr int SmallCount = 16;

    bool IsLess(int a, int b) const { return samples_[a].Wave < samples_[b].Wave; }
    void Swap(int a, int b) {
        if (a != b) std::swap(samples_[a], samples_[b]);
    }
    void SwapIfGreater(int a, int b) {
        if (IsLess(b, a)) Swap(a, b);
    }

    void Sort(int low, int high, int depth) {
        while (high > low) {
            const int count = high - low + 1;
            if (count == 2) {
                SwapIfGreater(low, high);
                return;
            }
            if (count == 3) {
                // These three steps can reverse equal waves: for waves 2, 2, 1 the second step
                // swaps the first and last sample, which leaves the two samples of wave 2 in
                // opposite order.
                SwapIfGreater(low, high - 1);
                SwapIfGreater(low, high);
                SwapIfGreater(high - 1, high);
                return;
            }
            if (count <= SmallCount) {
                InsertionSort(low, high);
                return;
            }
            if (depth == 0) {
                HeapSort(low, high);
                return;
            }
            --depth;
            const int pivot = Partition(low, high);
            // Recursion handles the part right of the pivot and the loop goes on with the left
            // part; the pivot itself is already in its final place.
            Sort(pivot + 1, high, depth);
            high = pivot - 1;
        }
    }

    void InsertionSort(int low, int high) {
        for (int i = low + 1; i <= high; ++i) {
            for (int j = i; j > low && IsLess(j, j - 1); --j) Swap(j, j - 1);
        }
    }

    // Orders the first, middle and last sample, then parks their median at high - 1. The low
    // sample and the pivot stop the two scans below, which have no bounds check of their own. A
    // wave equal to the pivot's stops them too, so equal samples can be swapped.
    int Partition(int low, int high) {
        const int middle = low + (high - low) / 2;
        SwapIfGreater(low, middle);
        SwapIfGreater(low, high);
        SwapIfGreater(middle, high);
        const int pivot = high - 1;
        Swap(middle, pivot);
        int left = low;
        int right = pivot;
        while (true) {
            while (IsLess(++left, pivot)) {
            }
            while (IsLess(pivot, --right)) {
            }
            if (left >= right) break;
            Swap(left, right);
        }
        Swap(left, pivot);
        return left;
    }

    void HeapSort(int low, int high) {
        const int count = high - low + 1;
        for (int i = count / 2; i >= 1; --i) SiftDown(i, count, low);
        for (int i = count; i > 1; --i) {
            Swap(low, low + i - 1);
            SiftDown(1, i - 1, low);
        }
    }

    /// `node` counts from 1 within the range that starts at `low`.
    void SiftDown(int node, int count, int low) {
        // Node n has the children 2n and 2n + 1: in a heap of 5, node 2 has 4 and 5, while node 3
        // has none and ends the loop.
        while (node <= count / 2) {
            int child = 2 * node;
            if (child < count && IsLess(low + child - 1, low + child)) ++child;
            if (!IsLess(low + node - 1, low + child - 1)) return;
            Swap(low + node - 1, low + child - 1);
            node = child;
        }
    }

    std::vector<EnemySampleData>& samples_;
};

}  // namespace

EnemySampleData::EnemySampleData(std::shared_ptr<EnemyData> homeEnemy, std::shared_ptr<EnemyData> visitorEnemy,
                                 int wave, int initialDelayMs, int spawnDelayMs, int quantity)
    : HomeEnemyData(std::move(homeEnemy)),
      VisitorEnemyData(std::move(visitorEnemy)),
      Wave(wave),
      InitialDelayTick(ToTicks(initialDelayMs)),
      SpawnDelayTick(ToTicks(spawnDelayMs)),
      Quantity(quantity) {}

EnemyPortalData::EnemyPortalData(Vec2 origin, std::vector<EnemySampleData> samples)
    : Origin(origin), Samples(std::move(samples)) {
    for (const EnemySampleData& sample : Samples) NumberOfEnemies += sample.Quantity;
    WaveSort(Samples).Run();
}

}  // namespace battle
