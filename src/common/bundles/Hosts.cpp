/*
 * Defines the address settings that FileDownloader reads each time it builds a URL, with the local
 * addresses as defaults.
 */
#include "common/bundles/Hosts.h"

namespace Hosts {

Setting<std::string> contentNetwork("content-network", std::string(localContentNetwork),
                                    "the address of the bundles of live events");
Setting<std::string> timeHost("time-host", std::string(localTimeHost),
                              "the address whose Date header sets the trusted clock");

}
