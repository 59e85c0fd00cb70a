#pragma once
#include "core/Engine.h"

// The pages of the consent dialog. The last waits while the consent platform shows its own form.
ENUMERATION(ConsentPage, PrivacyTerms, ImproveExperience, AdStackSelection, Confirmation, WaitForExternalDialog, COUNT)
