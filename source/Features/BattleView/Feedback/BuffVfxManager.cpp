#include "source/Features/BattleView/Feedback/BuffVfxManager.h"

#include "source/Features/BattleView/Director/QuibVadovView.h"

namespace Quib {

void BuffVfxManager::UpdateBuffVfx(const ISceneObject& target, const std::string& vfxId, int32_t changeCount,
                                   bool useDefaultPosition, bool isSeen) {
  if (changeCount < 0 && !_buffs.contains(target.Identifier())) return;
  Buff& buff = _buffs[target.Identifier()];
  buff.Count += changeCount;
  if (buff.Count < 1) return PurgeBuffVfx(target);
  if (changeCount > 0 && isSeen && !buff.Vfx)
    buff.Vfx = _view.Effects->PlayVfxPersistentAtPosition(vfxId, target, useDefaultPosition);
}

void BuffVfxManager::AddBuffVfx(const ISceneObject& target, const std::string& vfxId) {
  Buff& buff = _buffs[target.Identifier()];
  if (!buff.Vfx) buff = {_view.Effects->PlayVfxPersistentAtPosition(vfxId, target, /*useDefaultPosition=*/true), 1};
}
void BuffVfxManager::RemoveBuffVfx(const ISceneObject& target) {
  UpdateBuffVfx(target, "", -1, /*useDefaultPosition=*/true);
}

void BuffVfxManager::PurgeBuffVfx(const ISceneObject& target) {
  auto buff = _buffs.extract(target.Identifier());
  if (buff) buff.mapped().Vfx.Stop();
}

}  // namespace Quib
