#pragma once

#include <string>

#include "sdk/qa/TargetTags.h"

namespace Kestrix::Pandrel {

// Tags that are named automatically.

struct PredefinedNamedTargetTag : NamedTargetTag {
  void HandleCreation() override { SetTargetName(_predefinedName); }

 private:
  std::string _predefinedName;
  DESCRIBED(PredefinedNamedTargetTag)
};

struct PrefixParentNamedTargetTag : NamedTargetTag {  // adds the name of its parent at the front: "ShopBuy"
  void HandleCreation() override;
  DESCRIBED(PrefixParentNamedTargetTag)
};

}  // namespace Kestrix::Pandrel
