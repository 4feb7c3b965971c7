#include "source/Features/Gacha/Prizes/PrizeName.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::string PrizeNameOf(const GIModel& item) {
  if (const auto* gadget = dynamic_cast<const GIGadgetDrop*>(&item)) return gadget->GetGadgetName();
  if (const auto character = The<CharacterFacade>()->GetCharacterByCharPieceId(item.Id())) {
    return GetLocalizedCharacterName(character->GameItem->Name());
  }
  std::string key = Engine::ToLower(item.Name()) + "_name";
  std::ranges::replace(key, ' ', '_');
  return Localized(key);
}

}  // namespace Quib
