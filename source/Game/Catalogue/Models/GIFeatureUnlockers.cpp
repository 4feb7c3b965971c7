#include "source/Game/Catalogue/Models/GIFeatureUnlockers.h"

#include "protocol/feature_switches.h"
#include "source/Game/Catalogue/ModelList.h"

namespace Quib {

using Client::TGameFeature;

template <auto part, class T>
static ModelList Feature() {
  return {&Client::TListPlayerFeaturesResponse::Own, T::List,
          [](const ModelList::Response& response, ModelList::Models& models) {
            const auto& features = static_cast<const Client::TListPlayerFeaturesResponse&>(*response);
            for (const auto& [feature, _] : features.FeatureMap) {
              if ((feature.*part).IsSet()) ModelList::AddModel<T>(response, *(feature.*part), models);
            }
          }};
}

static const ModelList::Entry _features[] = {
    Feature<&TGameFeature::ArenaFeature, GIArenaUnlocker>(),
    Feature<&TGameFeature::AllianceWarsFeature, GIAllianceWarsUnlocker>(),
    Feature<&TGameFeature::StatBoostFeature, GIStatBoostV1Unlocker>(),
    Feature<&TGameFeature::StatBoostFeatureV2, GIStatBoostV2Unlocker>(),
    Feature<&TGameFeature::CompetitivePlayFeature, GICompetitivePlayFeature>(),
    Feature<&TGameFeature::ZaphAllianceFeature, GIZaphAllianceFeature>(),
    Feature<&TGameFeature::BankFeature, GIBankFeature>(),
    Feature<&TGameFeature::SoloCrateFeature, GISoloStarCrateUnlocker>(),
    Feature<&TGameFeature::AllianceFeature, GIAllianceUnlocker>(),
    Feature<&TGameFeature::GiftGrabFeature, GIGiftGrabUnlocker>(),
    Feature<&TGameFeature::GadgetsFeature, GIGadgetsUnlocker>(),
    Feature<&TGameFeature::TeamsFeature, GITeamTabsUnlocker>(),
    Feature<&TGameFeature::IdleMissionFeature, GIIdleMissionUnlocker>(),
};

}  // namespace Quib
