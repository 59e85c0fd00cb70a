#pragma once

struct StoreEntry;

// What lies on one segment of the wheel of fortune: an entry of the store, so many times.
struct WheelPrize {
    // As the segment shows it: 3 times 500 rings are 1500.
    int Quantity() const;
    bool operator==(const WheelPrize&) const = default;

    const StoreEntry* entry = nullptr;
    int multiplier = 1;
};
