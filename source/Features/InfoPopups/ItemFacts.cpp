#include "source/Features/InfoPopups/ItemFacts.h"

#include "source/Battle/DataImport/Providers.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/InfoPopups/InfoPage.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/GILeaderboardPoint.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GIBank.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::string ItemFacts::OwnedTextOf(const std::string& count) {
  return count.empty() || count == "0" ? "" : Localized("info_detailed_lookup_you_own_text", count);
}

std::string ItemFacts::TagsOf(const CharacterDataInfo& character) {
  const auto battles = VadovDataProviderFactory::GetFactory();
  if (!battles) return "";
  return CharacterFacade::GetCharacterTags(
      *battles->GetCharacterDataProvider()->GetCharacterData(character.GameItemId()), character,
      *The<LocalizationService>());
}

static std::shared_ptr<CharacterDataInfo> CharacterOf(const GIModel& item) {
  const auto characters = The<CharacterFacade>();
  if (item.Type() == GameItemType::Character) return characters->GetCharacterByGameItemId(item.Id());
  if (item.Type() == GameItemType::CharacterPiece) return characters->GetCharacterByCharPieceId(item.Id());
  return nullptr;
}

// A piece may have a name of its own; without one it is named after its character.
static std::string NameOf(const GIModel& item, const CharacterDataInfo& character) {
  const auto texts = The<LocalizationService>();
  const std::string key = LocalizationFacade::NameKeyOf(item);
  const bool hasOwn = item.Type() == GameItemType::CharacterPiece && texts->HasLocalizedText(key);
  return hasOwn ? Localized(key) : GetLocalizedCharacterName(character.GameItem->Name());
}

static std::string DescriptionOf(const GIModel& item) {
  const std::string key =
      item.Type() == GameItemType::Bank ? GIBank::DESCRIPTION_KEY : item.GetLocalizationKey("DESCRIPTION");
  return key.empty() && item.Type() == GameItemType::Crate ? InfoPage::TextAbout(item) : Localized(key);
}

static std::string CountOf(const std::shared_ptr<GIModel>& item) {
  // Crates aren't counted, because each is an item of its own, in a bank or on its way there.
  if (item->Type() == GameItemType::PlayerTitle || item->Type() == GameItemType::Crate) return "";
  const auto inventory = The<InventoryFacade>();
  const bool isExperience = item->Id() == inventory->PlayerExperience.AccountExpId;
  const int32_t amount = isExperience ? inventory->PlayerExperience.TotalXp : inventory->GetItemQuantity(item->Id());
  const std::string text = inventory->GetFormattedAmount(amount, std::dynamic_pointer_cast<GIBaseItem>(item));
  const bool isPlain = text == std::to_string(amount);  // false for "3/5" and for a hidden amount
  return isPlain ? StringUtils::ToUnitPresentationCommaOnly(amount) : text;
}

static ItemFacts FactsOf(const std::shared_ptr<GIModel>& item, const std::shared_ptr<CharacterDataInfo>& character) {
  const bool isPiece = item->Type() == GameItemType::CharacterPiece;
  return {.Name = NameOf(*item, *character),
          .Description = Localized(character->GameItem->Name() + "_short_description"),
          .Count = isPiece ? std::to_string(character->Pieces()) : CountOf(item),
          .Character = character};
}

static ItemFacts FactsOfPoints(const GIModel& item) {
  const auto& point = dynamic_cast<const GILeaderboardPoint&>(item);
  const auto leaderboards = The<EventLeaderboardFacade>();
  const std::string title = point.GetEventTitleLocalizationKey(*leaderboards);
  return {.Name = title.empty() ? "" : Localized(title),
          .Description = Localized(GILeaderboardPoint::DescriptionKey),
          .Count = std::to_string(std::max(0, point.GetCompetitorScore(*leaderboards)))};
}

ItemFacts ItemFacts::Of(const std::shared_ptr<GIModel>& item) {
  if (const auto character = CharacterOf(*item)) return FactsOf(item, character);
  if (item->Type() == GameItemType::LeaderboardPoint) return FactsOfPoints(*item);
  ItemFacts facts{.Name = Localized(LocalizationFacade::NameKeyOf(*item)),
                  .Description = DescriptionOf(*item),
                  .Count = CountOf(item)};
  facts.NeededBy = The<CharacterFacade>()->FindRelatedCharacters(*item);
  return facts;
}

}  // namespace Quib
