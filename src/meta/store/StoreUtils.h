#pragma once
#include <string_view>

// Finds, prices and hides the entries of the store.
// Stand-in: there are none.
class StoreUtils {
public:
    static void HideStoreEntry(std::string_view /*name*/, bool /*hidden*/) {}
};
