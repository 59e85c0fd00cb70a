#include "online/server/VriskServer.h"

namespace {

const LogCategory<VriskServer> logCategory;

}
