#include <algorithm>

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Links/DeepLinkManager.h"

namespace Quib {

struct SetGachaCommand : BaseDeepLinkCommand {
  explicit SetGachaCommand(std::string gachaTag) : GachaTag(std::move(gachaTag)) {}
  void Run() override {
    auto& locator = Glidan::ServiceFactory::Instance();
    auto wheels = locator.Resolve<GachaFacade>();
    const auto references = wheels->GetGachaReferences();
    const auto named =
        std::ranges::find(references, GachaTag, [](const auto& one) { return Engine::ToLower(one->Tag); });
    if (named == references.end()) return;
    const std::string tag = (*named)->Tag;
    const auto look = wheels->GetGachaImplByTag(tag);
    if (!look) return;
    if (look->IsRegional) {
      const auto gacha = wheels->GetGachaByTag(tag);
      if (!gacha || !locator.Resolve<RegionFacade>()->IsRegionUnlocked(gacha->RegionId())) return;
    }
    wheels->SelectGacha(tag);
  }
  std::string GachaTag;  // in lower case, however the server writes it
};
static const DeepLinkManager::Processor _link("gacha", [](const DeepLinkUrl& url) {
  const std::string tag = Engine::ToLower(url.Parameter("tag"));
  return DeepLinkManager::ToState(GachaStates::GACHA, {},
                                  tag.empty() ? nullptr : std::make_shared<SetGachaCommand>(tag));
});

}  // namespace Quib
