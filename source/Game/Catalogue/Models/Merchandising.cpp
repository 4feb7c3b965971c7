#include "source/Game/Catalogue/Models/Merchandising.h"

#include "protocol/merchandising.h"
#include "source/Common/Util/ColorHelper.h"
#include "source/Common/Util/TextIn.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvent.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"

namespace Quib {

Merchandising::Merchandising() : _element(std::shared_ptr<void>(), &Client::TMerchandisingElement::None()) {}

void Merchandising::SetElement(std::string_view, Element element, Engine::Ref<const GILiveOpsEvent> event) {
  _assetsMap = std::shared_ptr<const AssetMap::OfRecord>(element, &element->AssetsMap);
  _element = std::move(element);
  _event = event;
}

const std::string& Merchandising::Name() const { return Data().Name; }
const std::string& Merchandising::IconUrl() const { return Data().IconRelativePath; }
const std::vector<std::string>& Merchandising::Tags() const { return Data().Tags; }

std::string Merchandising::GetLocalizationKey(std::string_view keyType) const {
  return TextIn(Data().LocalizationKeysMap, keyType);
}
bool Merchandising::HasLocalizationKey(std::string_view keyType) const {
  return Data().LocalizationKeysMap.contains(keyType);
}

// ---- The player's side of its event

void Merchandising::SetRelatedPlayerEvent(std::shared_ptr<PlayerItemLiveOpsEvent> playerEvent) {
  _playerEvent = std::move(playerEvent);
}
std::string Merchandising::Id() const {
  const auto playerEvent = _playerEvent.lock();
  return playerEvent ? playerEvent->ItemId : "";
}
int64_t Merchandising::GetCurrentStateExpirationDate() const {
  const auto playerEvent = _playerEvent.lock();
  const bool isOver = !playerEvent || playerEvent->GetCurrentState() == ELiveOpsEventState::End;
  return isOver ? 0 : playerEvent->GetDateToChangeState();
}

Engine::Any HomeIcon::GetRelatedInterstitialData() const {
  auto event = GetRelatedLiveOpsEvent();
  auto offer = event ? event->GetMerchandising<InterstitialOffer>() : nullptr;
  return offer ? Engine::Any(offer) : Engine::Any();
}

// ---- Offers

static constexpr std::string_view _newLooks = "InterstitialOfferBundle";

void InterstitialOffer::SetElement(std::string_view kind, Element element, Engine::Ref<const GILiveOpsEvent> event) {
  Merchandising::SetElement(kind, std::move(element), event);
  _isBundle = kind == _newLooks;
}

InterstitialOfferVisualType InterstitialOffer::VisualType() const {
  using enum InterstitialOfferVisualType;
  const auto& bundle = Data().InterstitialOfferBundle;
  if (!_isBundle || !bundle.IsSet()) return Legacy;
  return bundle->Layout == Client::TELayoutType::FULL_SCREEN ? Fullscreen
         : bundle->Layout == Client::TELayoutType::POPUP     ? Popup
                                                             : Legacy;
}

bool InterstitialOffer::HasBadge() const {
  return _isBundle ? Data().InterstitialOfferBundle->HasBadge : OldLook().HasBadge;
}

// Returns no colour for an empty text. ColorHelper would return the colour that marks invalid texts.
static Engine::Color ColorOf(const std::string& text) {
  return text.empty() ? Engine::Color() : ColorHelper::FromHex(text);
}
const Client::TInterstitialOffer& InterstitialOffer::OldLook() const {
  return _isBundle ? Client::TInterstitialOffer::None() : *Data().InterstitialOffer;
}
Engine::Color InterstitialOffer::TimerStandardColor() const { return ColorOf(OldLook().TimerStandardColor); }
Engine::Color InterstitialOffer::TimerWarningColor() const { return ColorOf(OldLook().TimerWarningColor); }
int32_t InterstitialOffer::WarningColorDuration() const { return int32_t(OldLook().WarningColorTime / 1000); }
bool InterstitialOffer::UseColoredBackground() const {
  return !_isBundle && Data().InterstitialOffer.IsSet() && !OldLook().UseCustomBackground;
}
BgColorSet InterstitialOffer::BackgroundColorSet() const {
  return {ColorOf(OldLook().TopBackgroundColor), ColorOf(OldLook().CenterBackgroundColor),
          ColorOf(OldLook().BottomBackgroundColor)};
}
const std::string& InterstitialOffer::BackgroundPngUrl() const { return OldLook().BackgroundPath; }

// ---- Kinds

template <class T>
static std::shared_ptr<Merchandising> Make() {
  return std::make_shared<T>();
}
static constexpr std::pair<std::string_view, std::shared_ptr<Merchandising> (*)()> _kinds[] = {
    {"Interstitial", &Make<Interstitial>}, {"HomeIcon", &Make<HomeIcon>},
    {"StoreBadge", &Make<StoreBadge>},     {"StoreRibbon", &Make<StoreRibbon>},
    {"GachaBanner", &Make<GachaBanner>},   {"AllianceCheckIn", &Make<LiveOps::AllianceCheckIn>},
    {_newLooks, &Make<InterstitialOffer>}, {"InterstitialOffer", &Make<InterstitialOffer>},
};

std::shared_ptr<Merchandising> MerchandisingConsts::ToMerchandising(Engine::Ref<const GILiveOpsEvent> event,
                                                                    std::string_view kind,
                                                                    Merchandising::Element element) {
  for (const auto& [name, make] : _kinds) {
    if (name != kind) continue;
    auto merchandising = make();
    merchandising->SetElement(kind, std::move(element), event);
    return merchandising;
  }
  return nullptr;
}

}  // namespace Quib
