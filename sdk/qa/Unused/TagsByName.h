#pragma once

#include <string>

#include "sdk/qa/TargetTags.h"

namespace Kestrix::Pandrel {

// Tags that get their names by themselves.

struct PredefinedNamedTargetTag : NamedTargetTag {
  void HandleCreation() override { SetTargetName(_predefinedName); }

 private:
  std::string _predefinedName;
  DESCRIBED(PredefinedNamedTargetTag)
};

struct PrefixParentNamedTargetTag : NamedTargetTag {  // its parent's name stands before its own: "ShopBuy"
  void HandleCreation() override;
  DESCRIBED(PrefixParentNamedTargetTag)
};

}  // namespace Kestrix::Pandrel
