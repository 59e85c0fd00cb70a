#pragma once

// ConnectionAvailable always returns true. What a device reports about its connection is often wrong, and a request
// without a connection soon fails anyway.
namespace Internet {

constexpr bool ConnectionAvailable() { return true; }

}
