#pragma once
#include "core/Engine.h"

// Pages of the consent dialog. WaitForExternalDialog is open while the consent platform shows its own form.
ENUMERATION(ConsentPage, PrivacyTerms, ImproveExperience, AdStackSelection, Confirmation, WaitForExternalDialog, COUNT)
