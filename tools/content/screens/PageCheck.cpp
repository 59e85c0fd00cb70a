/*
 * Reports a mistake for each checked MenuRoot whose identifier is still MenuEnums::none.
 */
#include "content/Check.h"
#include "shell/stacks/MenuRoot.h"

namespace content {
namespace {

const Check pages(+[](const MenuRoot& page, Findings& findings) {
    if (page.EnumIdentifier() == MenuEnums::none)
        findings.Mistake("enumID", "without its member of MenuEnums nothing can open this page");
});

}
}
