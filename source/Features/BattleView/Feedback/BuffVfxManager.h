#pragma once

#include <unordered_map>

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Effects/VfxManager.h"

namespace Quib {

// A lasting effect on fighters. It plays on a fighter as long as it has a source there.
class BuffVfxManager : public StagePart {
 public:
  using StagePart::StagePart;

  // `changeCount` is the change of the number of sources. With `isSeen` false, a new source is counted, but the effect
  // starts only with the next source that is seen.
  void UpdateBuffVfx(const ISceneObject& target, const std::string& vfxId, int32_t changeCount, bool useDefaultPosition,
                     bool isSeen = true);
  // Counts as one source, however often it is added.
  void AddBuffVfx(const ISceneObject& target, const std::string& vfxId);
  void RemoveBuffVfx(const ISceneObject& target);
  void PurgeBuffVfx(const ISceneObject& target);  // with all its sources

 private:
  struct Buff {
    VfxInstance Vfx;
    int32_t Count = 0;
  };
  std::unordered_map<std::string, Buff> _buffs;  // by the fighters' ids
};

}  // namespace Quib
