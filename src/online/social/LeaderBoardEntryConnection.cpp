#include "online/social/LeaderBoardEntryConnection.h"

REGISTER_TYPE(LeaderBoardEntryConnection);
