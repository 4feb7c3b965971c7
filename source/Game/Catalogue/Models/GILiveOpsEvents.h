#pragma once

#include "protocol/live_ops_alliance.h"
#include "protocol/live_ops_events.h"
#include "protocol/live_ops_offers.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvent.h"

// The kinds of events. The player's own record of an event says when it begins and ends for this player.
namespace Quib {

class GICrate;

// An event that only advertises.
struct GIMerchandisingEvent
    : CatalogueItem<Client::TMerchandisingLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {};

class GICampaignEvent
    : public CatalogueItem<Client::TCampaignLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {
 public:
  const std::string& CampaignId() const { return Data().CampaignId; }
  const std::string& BannerBackground() const { return Data().BannerBackground; }  // an asset
};

// A banner of the home screen.
class GICarouselEvent
    : public CatalogueItem<Client::TCarouselBannerLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {
 public:
  const std::string& Background() const { return Data().Background; }  // an asset
  const std::string& TitleLocKey() const { return Data().TitleLocKey; }
  const std::string& DescriptionLocKey() const { return Data().DescriptionLocKey; }
  const std::string& DeepLink() const { return Data().DeepLink; }  // "": a tap does nothing
};

// While it runs, players get other crates than usual.
class GICrateInjectionEvent
    : public CatalogueItem<Client::TCrateInjectionLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {
 public:
  int64_t Duration() const override { return Data().EndDate - Data().StartDate; }
};

// An event that brings more gacha wheels.
class GIGachaEvent : public CatalogueItem<Client::TNewWheelsLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {
 public:
  const std::vector<std::string>& GachaTags() const { return Data().NewWheelsTags; }
};

// An event in which an alliance collects score for crates.
class GIAllianceEvent
    : public CatalogueItem<Client::TAllianceCrateLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {
 public:
  using CratesByScore = Client::SortedMap<int32_t, std::shared_ptr<GICrate>>;
  CratesByScore Rewards() const;
  std::string Description() const;
};

}  // namespace Quib
