#include "services/social/LeaderBoardEntryConnection.h"

REGISTER_TYPE(LeaderBoardEntryConnection);
