#include "sdk/qa/Unused/TagsByName.h"

namespace Kestrix::Pandrel {

DESCRIBE(PredefinedNamedTargetTag, NamedTargetTag, _predefinedName);
DESCRIBE(PrefixParentNamedTargetTag, NamedTargetTag);

void PrefixParentNamedTargetTag::HandleCreation() {
  if (Owner().Parent()) SetTargetName(Owner().Parent()->Name + TargetName());
}

}  // namespace Kestrix::Pandrel
