/*
 * Reads the system's list of interface addresses and turns the entries of one address family into
 * numeric text. GetIP builds on GetAllIPs and picks one entry. If the list can't be read, both
 * return an empty result.
 */
#include "spare/common/ui/utilities/IPManager.h"
#include <ifaddrs.h>
#include <memory>
#include <net/if.h>
#include <netdb.h>

namespace {

std::string_view TypeOf(const ifaddrs& interface) {
    // Whatever is neither loopback nor point-to-point counts as Ethernet, even a wireless
    // interface.
    if (interface.ifa_flags & IFF_LOOPBACK) return "Loopback";
    return interface.ifa_flags & IFF_POINTOPOINT ? "Tunnel" : "Ethernet";
}

}

namespace IPManager {

std::vector<std::string> GetAllIPs(ADDRESSFAM family, bool includeDetails) {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return {};
    // The entries in the loop belong to this list, which is freed as a whole on return.
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(first, freeifaddrs);

    const bool v4 = family == ADDRESSFAM::IPv4;
    std::vector<std::string> addresses;
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        // An interface without an address has a null ifa_addr, so test that before reading the
        // family.
        if (!entry->ifa_addr || entry->ifa_addr->sa_family != (v4 ? AF_INET : AF_INET6)) continue;
        char text[NI_MAXHOST];
        const socklen_t size = v4 ? sizeof(sockaddr_in) : sizeof(sockaddr_in6);
        // NI_NUMERICHOST gives the address itself and avoids a lookup of the host name.
        if (getnameinfo(entry->ifa_addr, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST) != 0) continue;
        addresses.push_back(v4 && includeDetails ? fmt::format("{}  {:>6}{:>10}", text, entry->ifa_name, TypeOf(*entry))
                                                 : text);
    }
    return addresses;
}

std::string GetIP(ADDRESSFAM family) {
    const std::vector<std::string> addresses = GetAllIPs(family, false);
    return addresses.empty() ? "" : addresses.back();
}

}
