#include "source/Game/Device/MobileFacade.h"

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;
using Key = EPersistentDataKey;

bool MobileFacade::EnableHighPerformance() { return Preferences::GetBool(Key::EnableHighPerformance); }
void MobileFacade::SetEnableHighPerformance(bool isEnabled) {
  Preferences::SetBool(Key::EnableHighPerformance, isEnabled);
}

bool MobileFacade::GetLegacySoundConfiguration() const { return Preferences::GetBool(Key::EnableSound, true); }
bool MobileFacade::EnableMusic() const { return Preferences::GetBool(Key::EnableMusic, GetLegacySoundConfiguration()); }
void MobileFacade::SetEnableMusic(bool isEnabled) { Preferences::SetBool(Key::EnableMusic, isEnabled); }
bool MobileFacade::EnableSfx() const { return Preferences::GetBool(Key::EnableSfx, GetLegacySoundConfiguration()); }
void MobileFacade::SetEnableSfx(bool isEnabled) { Preferences::SetBool(Key::EnableSfx, isEnabled); }

}  // namespace Quib
