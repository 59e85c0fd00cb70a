// Checks that each page and each dialog has an identifier. Otherwise, nothing could open it.
#include "content/Check.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/MenuRoot.h"

namespace content {
namespace {

const Check pages(+[](const MenuRoot& page, Findings& findings) {
    if (page.EnumIdentifier() == MenuEnums::none) findings.Mistake("enumID", "a page needs its member of MenuEnums");
});

const Check dialogs(+[](const DialogRoot& dialog, Findings& findings) {
    if (dialog.Identifier().empty()) findings.Mistake("identifier", "a dialog needs one");
});

}
}
