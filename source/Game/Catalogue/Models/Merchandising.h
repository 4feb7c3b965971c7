#pragma once

#include "engine/core/Math.h"
#include "source/Common/Bindings/BgColorSet.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/ILocalizableItem.h"
#include "source/Game/Catalogue/Models/IMerchandising.h"

namespace Quib {

namespace Client {
struct TInterstitialOffer;
struct TMerchandisingElement;
}  // namespace Client
class GILiveOpsEvent;
class PlayerItemLiveOpsEvent;

// An element that advertises an event of the catalogue. Its class determines where it is shown.
class Merchandising : public Engine::Object, public ILocalizableItem, public IAssetMapHolder, public IMerchandising {
 public:
  using Element = std::shared_ptr<const Client::TMerchandisingElement>;

  Merchandising();
  virtual void SetElement(std::string_view kind, Element element, Engine::Ref<const GILiveOpsEvent> event);

  const std::string& Name() const;
  const std::string& ItemName() const final { return Name(); }
  const std::string& IconUrl() const;
  const std::vector<std::string>& Tags() const;  // of the gacha wheels with which a banner shows
  const AssetMap& AssetsMap() const override { return _assetsMap; }
  const std::string& GetAssetId(EAssetType assetType) const { return _assetsMap[assetType]; }  // "" if there is none
  std::string GetLocalizationKey(std::string_view keyType) const override;
  bool HasLocalizationKey(std::string_view keyType) const;

  template <class T = GILiveOpsEvent>
  Engine::Ref<const T> GetRelatedLiveOpsEvent() const {  // the advertised event, or null if that isn't a T
    return _event.template As<const T>();
  }
  // Sets the player's state in that event. Call it before the element is shown.
  void SetRelatedPlayerEvent(std::shared_ptr<PlayerItemLiveOpsEvent> playerEvent);

  std::string Id() const override;  // of the event; "" until the player's side of it is known
  std::string TitleKey() const override { return GetLocalizationKey("TITLE"); }
  std::string DescriptionKey() const override { return GetLocalizationKey("DESCRIPTION"); }
  std::string ImageUrl() const override { return IconUrl(); }
  bool HasValidSource() const override { return !_playerEvent.expired(); }
  int64_t GetCurrentStateExpirationDate() const override;
  Engine::Any GetRelatedInterstitialData() const override { return {}; }

 protected:
  const Client::TMerchandisingElement& Data() const { return *_element; }

 private:
  Element _element;
  AssetMap _assetsMap;
  Engine::Ref<const GILiveOpsEvent> _event;
  // Weak, because the player's event keeps the catalogue's event alive, which in turn keeps this object alive.
  std::weak_ptr<PlayerItemLiveOpsEvent> _playerEvent;
};

struct GachaBanner : Merchandising {};
struct Interstitial : Merchandising {};
struct StoreBadge : Merchandising {};
struct StoreRibbon : Merchandising {};
struct HomeIcon : Merchandising {
  Engine::Any GetRelatedInterstitialData() const override;  // the offer of the same event
};
namespace LiveOps {
struct AllianceCheckIn : Merchandising {};
}  // namespace LiveOps

ENUM(InterstitialOfferVisualType, Legacy = 0, Fullscreen = 1, Popup = 2);

// A popup that sells a product. In the older design the offer has colours and pictures of its own, in the newer ones an
// asset.
class InterstitialOffer : public Merchandising {
 public:
  void SetElement(std::string_view kind, Element element, Engine::Ref<const GILiveOpsEvent> event) override;
  InterstitialOfferVisualType VisualType() const;
  bool HasBadge() const;

  Engine::Color TimerStandardColor() const;
  Engine::Color TimerWarningColor() const;
  int32_t WarningColorDuration() const;  // seconds
  bool UseColoredBackground() const;     // and not the picture
  BgColorSet BackgroundColorSet() const;
  const std::string& BackgroundPngUrl() const;
  const std::string& IconPngPathUrl() const { return IconUrl(); }

 private:
  const Client::TInterstitialOffer& OldLook() const;

  bool _isBundle = false;  // in the newer designs
};

struct MerchandisingConsts {
  // Creates an element of the class for that kind, or returns null if the kind is unknown.
  static std::shared_ptr<Merchandising> ToMerchandising(Engine::Ref<const GILiveOpsEvent> event, std::string_view kind,
                                                        Merchandising::Element element);
};

}  // namespace Quib
