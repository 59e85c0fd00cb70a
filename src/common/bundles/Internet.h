#pragma once

// Whether a request is worth trying. The device is not asked: its answer is often wrong, and a request that fails tells
// soon enough.
namespace Internet {

constexpr bool ConnectionAvailable() { return true; }

}
