#pragma once

struct StoreEntry;

// The prize on one segment of the wheel of fortune: the contents of a store entry, `multiplier` times.
struct WheelPrize {
    // Returns the number that the wheel of fortune shows for this prize. Example: 1500 for an entry with 500 rings and
    // a `multiplier` of 3.
    int Quantity() const;
    bool operator==(const WheelPrize&) const = default;

    const StoreEntry* entry = nullptr;
    int multiplier = 1;
};
