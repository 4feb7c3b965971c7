#pragma once

#include <map>
#include <memory>

#include "engine/core/Object.h"

namespace Quib {

struct VadovVfxIconConfig;

// The looks of a battle's special buffs, by the icons' names in SpecialBuffStatusBarMessage:
// The<VadovSpecialBuffVfxIconStorage>().
class VadovSpecialBuffVfxIconStorage : public Engine::Object {
 public:
  // A known name keeps its first look.
  void AddIconVfxConfig(const std::string& iconVfxName, std::shared_ptr<const VadovVfxIconConfig> iconVfxConfig) {
    _stackBuffNameToIconConfig.try_emplace(iconVfxName, std::move(iconVfxConfig));
  }
  std::shared_ptr<const VadovVfxIconConfig> TryGetIconConfig(const std::string& stackBuffName) const {  // null: none
    const auto found = _stackBuffNameToIconConfig.find(stackBuffName);
    return found == _stackBuffNameToIconConfig.end() ? nullptr : found->second;
  }
  void Clear() { _stackBuffNameToIconConfig.clear(); }  // call it when the battle is over

 private:
  std::map<std::string, std::shared_ptr<const VadovVfxIconConfig>> _stackBuffNameToIconConfig;
};

}  // namespace Quib
