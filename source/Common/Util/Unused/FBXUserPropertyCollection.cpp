#include "source/Common/Util/Unused/FBXUserPropertyCollection.h"

#include <algorithm>

namespace Quib {

DESCRIBE(FBXUserProperty, void, Key, Value);
DESCRIBE(FBXUserPropertyCollection, Engine::DataAsset, Properties);

std::string FBXUserPropertyCollection::GetProperty(std::string_view key) const {
  auto found = std::ranges::find(Properties, key, &FBXUserProperty::Key);
  return found == Properties.end() ? "" : found->Value;
}

}  // namespace Quib
