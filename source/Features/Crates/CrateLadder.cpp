#include "source/Features/Crates/CrateLadder.h"

#include <map>

#include "source/Game/Catalogue/Models/GICrate.h"

namespace Quib {

struct KindAndTier {
  std::string Kind;
  int64_t Tier = 1;
};
static KindAndTier Read(const std::string& name) {
  const size_t digits = name.find_last_not_of("0123456789") + 1;
  if (digits == name.size() || name.size() - digits > 9) return {name};
  std::string kind = Engine::ToLower(name.substr(0, digits));
  if (kind.ends_with('_')) kind.pop_back();
  return {std::move(kind), std::stol(name.substr(digits))};
}

CrateLadder LadderOf(const std::vector<std::shared_ptr<GICrate>>& crates) {
  std::vector<std::string> names;
  std::vector<std::map<int64_t, std::shared_ptr<GICrate>>> tiers;  // of each name
  for (const auto& crate : crates) {
    if (!crate) continue;  // no longer in the catalogue
    const KindAndTier read = Read(crate->Name());
    const auto place = size_t(std::ranges::find(names, read.Kind) - names.begin());
    if (place == names.size()) {
      names.push_back(read.Kind);
      tiers.emplace_back();
    }
    tiers[place].try_emplace(read.Tier, crate);
  }
  CrateLadder::Kinds kinds;
  for (const auto& ofKind : tiers) {
    auto& sorted = kinds.emplace_back();
    for (const auto& [tier, crate] : ofKind) sorted.push_back(crate);
  }
  return CrateLadder(std::move(kinds));
}

}  // namespace Quib
