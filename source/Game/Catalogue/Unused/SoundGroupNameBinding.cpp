#include "source/Game/Catalogue/Unused/SoundGroupNameBinding.h"

#include "source/Common/Sound/SoundGroupPlayers.h"

namespace Quib {

DESCRIBE(SoundGroupNameBinding, Binding, _append, _baseSoundPlayer);

void SoundGroupNameBinding::HandleCreation() {
  if (!_baseSoundPlayer) _baseSoundPlayer = Owner().Find<BaseSoundPlayer>();
  Binding::HandleCreation();
}

void SoundGroupNameBinding::SetValue(const Engine::Any& value) {
  const auto* name = value.As<std::string>();
  if (!_baseSoundPlayer || !name || name->empty()) return;
  _append ? _baseSoundPlayer->AppendSoundGroupName(*name) : _baseSoundPlayer->SetSoundGroupName(*name);
}

}  // namespace Quib
