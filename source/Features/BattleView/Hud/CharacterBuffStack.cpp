#include "source/Features/BattleView/Hud/CharacterBuffStack.h"

#include "source/Features/BattleView/Hud/CharacterBuffStackSetup.h"

namespace Quib {

DESCRIBE(CharacterBuffStack, ViewModel, _characterBuffStackSetup, _stackItems);

void CharacterBuffStack::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto buff = data.TryShare<BuffData>();
  if (!buff || !_characterBuffStackSetup) return;
  const CharacterBuffStackSetup& setup = *_characterBuffStackSetup;
  const VadovVfxIconConfig look = setup.GetVadovVfxConfigData(*buff);
  const int32_t shown = std::min(setup.MaxStack, buff->Count());
  _stackItems.SetActiveCount(shown);
  for (int32_t i = 0; i < shown; ++i) _stackItems[size_t(i)]->SetData(look, /*isNew=*/i >= buff->OldCount);
  if (buff->Count() >= std::min(setup.MinCounter, setup.MaxStack + 1)) {
    _stackItems[size_t(shown - 1)]->ShowCount(buff->Count());
  }
  buff->OldCount = buff->Count();
  buff->NewCount = 0;
  if (!std::exchange(buff->IsPinged, false)) return;
  for (int32_t i = 0; i < shown; ++i) _stackItems[size_t(i)]->Ping();
}

}  // namespace Quib
