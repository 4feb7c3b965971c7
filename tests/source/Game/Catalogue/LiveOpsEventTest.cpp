#include <gtest/gtest.h>

#include "client/ThriftConvert.h"
#include "engine/core/Error.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"

namespace Quib {

using namespace Client;

TEST(LiveOpsEventTest, ANewerCatalogueUpdatesHeldElements) {
  TMerchandisingLiveOpsEvent record;
  record.Id = "sale";
  record.Merchandising["HomeIcon"].Name = "icon";
  record.Merchandising["InterstitialOffer"].InterstitialOffer->HasBadge = true;
  record.Merchandising["InterstitialOffer"].InterstitialOffer->WarningColorTime = 61900;
  record.Merchandising["InterstitialOfferBundle"].Name = "one offer is enough";
  record.Merchandising["Fireworks"].Name = "unknown";
  auto response = std::make_shared<const TMerchandisingLiveOpsEvent>(record);
  const std::weak_ptr<const TBase> old = response;
  const auto event = MakeItem<GIMerchandisingEvent>(response);
  EXPECT_EQ(event->GetMerchandisings().size(), 2u);
  EXPECT_EQ(event->GetMerchandising<StoreBadge>(), nullptr);

  const auto icon = event->GetMerchandising<HomeIcon>();
  const auto offer = event->GetMerchandising<InterstitialOffer>();
  EXPECT_EQ(icon->GetRelatedInterstitialData().Share<InterstitialOffer>(), offer);
  EXPECT_TRUE(offer->HasBadge());
  EXPECT_EQ(offer->WarningColorDuration(), 61);
  EXPECT_TRUE(offer->UseColoredBackground());

  record.Merchandising["HomeIcon"].Name = "new icon";
  record.Merchandising["HomeIcon"].LocalizationKeysMap["TITLE"] = "sale_title";
  std::ranges::reverse(record.Merchandising.Entries());  // of two offers the first one counts
  event->Copy(*MakeItem<GIMerchandisingEvent>(record));
  response.reset();
  EXPECT_TRUE(event->Contains(*icon));
  EXPECT_EQ(icon->Name(), "new icon");
  EXPECT_EQ(icon->TitleKey(), "sale_title");
  EXPECT_EQ(icon->DescriptionKey(), "");
  EXPECT_EQ(icon->GetRelatedLiveOpsEvent().Get(), event.get());
  EXPECT_FALSE(icon->HasValidSource());

  EXPECT_TRUE(event->Contains(*offer));  // the same object now has the values of the event's other offer
  EXPECT_FALSE(offer->HasBadge());
  EXPECT_FALSE(offer->UseColoredBackground());
  EXPECT_TRUE(old.expired());  // nothing keeps the old response alive
}

TEST(LiveOpsEventTest, AnOfferCanReplaceAnothersProduct) {
  TStoreOffersLiveOpsEvent record;
  EXPECT_FALSE(GIStoreOfferEvent::IsValidData(record));
  record.TagStoreOfferPropertiesMap["a"].ReplacedElementTag = "x";
  record.TagStoreOfferPropertiesMap["a"].MaxPurchases = 3;
  record.TagStoreOfferPropertiesMap["b"].MaxPurchases = 0;
  record.TagStoreOfferPropertiesMap["b"].SpecialButton = true;
  EXPECT_TRUE(GIStoreOfferEvent::IsValidData(record));
  const auto event = MakeItem<GIStoreOfferEvent>(record);
  EXPECT_TRUE(event->ReplacesProductTag("x"));
  EXPECT_EQ(event->GetReplacementProductTagForProductTag("x"), "a");
  EXPECT_FALSE(event->ReplacesProductTag("a"));
  EXPECT_FALSE(event->ReplacesProductTag(""));  // "b" names no product that it replaces
  for (auto [tag, most] : {std::pair("a", 3), {"b", -1}, {"x", -1}}) {
    EXPECT_EQ(event->GetMaxPurchasesForProductTag(tag), most) << tag;
  }
  EXPECT_EQ(event->StoreProductTag(), "b");
  EXPECT_TRUE(event->StoreProductOffer().SpecialButton);

  // The main offer is the last one that the server has sent, whatever its name.
  record.TagStoreOfferPropertiesMap["0"].MaxPurchases = 4;
  const auto sent = ThriftConvert::DeserializeObject<TStoreOffersLiveOpsEvent>(ThriftConvert::SerializeObject(record));
  EXPECT_EQ(MakeItem<GIStoreOfferEvent>(*sent)->StoreProductTag(), "0");

  record.TagStoreOfferPropertiesMap["0"].RewardIconRule = TERewardIconRule(2);  // of a newer server
  EXPECT_EQ(MakeItem<GIStoreOfferEvent>(record)->StoreProductOffer().RewardIconRule, ERewardIconRule::ShowRewards);
  record.TagStoreOfferPropertiesMap[""] = {};
  EXPECT_FALSE(GIStoreOfferEvent::IsValidData(record));
}

TEST(LiveOpsEventTest, TheDurationOfAnEventDependsOnItsKind) {
  TCrateInjectionLiveOpsEvent crates;
  crates.StartDate = 1000;
  crates.EndDate = 4600;
  EXPECT_EQ(MakeItem<GICrateInjectionEvent>(crates)->Duration(), 3600);
  TNewWheelsLiveOpsEvent wheels;
  wheels.Duration = 60;
  EXPECT_EQ(MakeItem<GIGachaEvent>(wheels)->Duration(), 60);
  const auto alliance = MakeItem<GIAllianceEvent>(TAllianceCrateLiveOpsEvent());
  EXPECT_FALSE(alliance->HasDuration());
  EXPECT_EQ(alliance->Description(), "activity description is null");
}

}  // namespace Quib
