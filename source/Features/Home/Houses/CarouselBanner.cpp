#include "source/Features/Home/Houses/CarouselBanner.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BannerData, void, Title, Description, DeepLink, Image);
DESCRIBE(CarouselBanner, InitializableViewModel, Title, Description, TimeLeft, HasTitle, HasTime, Image);

// ---- The event

void BannerData::SetData(const std::shared_ptr<PlayerItemLiveOpsEvent>& playerItem, const GICarouselEvent& gameItem) {
  PlayerItem = playerItem;
  Title = Localized(gameItem.TitleLocKey());
  Description = Localized(gameItem.DescriptionLocKey());
  DeepLink = gameItem.DeepLink();
  TimeReference = playerItem->GetDateToChangeState();
  Image = nullptr;
  _background.Unload();
  const std::string path = The<AssetFacade>()->GetAssetEnginePath(gameItem.Background());
  if (path.empty()) return;
  _background.OnAssetLoaded = Engine::Bind(&_background, [this](const Engine::Ref<Engine::Texture>& picture) {
    Image = picture;
    OnImageLoaded.Raise();
  });
  _background.Load(path);
}

bool BannerData::IsValid() const {
  if (!PlayerItem || PlayerItem->GetCurrentState() != ELiveOpsEventState::Started) return false;
  return TimeReference < 1 || The<GlobalTimeFacade>()->ServerTime() < TimeReference;
}

void BannerData::Dispose() {
  _background.Unload();
  Image = nullptr;
  OnImageLoaded.Clear();
}

// ---- Its banner

void CarouselBanner::SetData(const Engine::Any& data) {
  if (_data) _data->OnImageLoaded.Remove(Engine::Bind<&CarouselBanner::ShowImage>(this));
  ViewModelOf::SetData(data);
  _countdown.Clear();
  HasTime = false;
  if (!_data) return ClearBindings();
  HasTitle = !_data->Title.empty();
  Title = Engine::ToUpper(_data->Title);
  Description = _data->Description;
  _data->OnImageLoaded.Add(Engine::Bind<&CarouselBanner::ShowImage>(this));
  ShowImage();
  if (_data->TimeReference < 1) return;
  _countdown.Set(_data->TimeReference);
  HasTime = _countdown.SecondsLeft() > 0;
}

void CarouselBanner::ShowImage() {
  Image = _data->Image ? RawImageBindingSetup{ERawImageBindingState::On, _data->Image} : RawImageBindingSetup::Off;
}

}  // namespace Quib
