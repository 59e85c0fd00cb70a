#include "common/bundles/Hosts.h"

namespace Hosts {

Setting<std::string> contentNetwork("content-network", std::string(localContentNetwork),
                                    "where the bundles of live events lie");
Setting<std::string> timeHost("time-host", std::string(localTimeHost), "whose DATE header sets the trusted clock");

}
