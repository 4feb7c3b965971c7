#include "source/Features/Gacha/Info/GachaInfoViewModel.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/Info/GachaInfoComparer.h"
#include "source/Features/Gacha/Prizes/PrizeName.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaInfoViewModel, ViewModel, CurrentDrops, NextDrops, HasNextDrops, TitleMessageKey, OnTheWheelString,
         NextRewardString, AvailableInString, Close);
DESCRIBE(GachaInfoItemViewModel, ViewModel, Name, Amount, EvoLevel, IsCharacter, IsSpecialDrop, CharacterGameItem,
         GameItem, TazoIndex);

// ---- The popup

void GachaInfoViewModel::OnShow() {
  ViewModel::OnShow();
  const auto wheels = The<GachaFacade>();
  wheels->OnGachaChanged.Add(Engine::Bind<&GachaInfoViewModel::HandleChosen>(this));
  OnTheWheelString = Localized("gacha_info_on_the_wheel");
  NextRewardString = Localized("gacha_info_next_rewards");
  ShowDrops();
}
void GachaInfoViewModel::OnHide() {
  The<GachaFacade>()->OnGachaChanged.Remove(Engine::Bind<&GachaInfoViewModel::HandleChosen>(this));
  _current.Forget();
  _next.Forget();
  _untilNext.Clear();
  ViewModel::OnHide();
}

void GachaInfoViewModel::ShowTimeLeft() {
  const auto wheels = The<GachaFacade>();
  if (wheels->TimeLeftToNextRotation() > 0) return _untilNext.Set(wheels->NextRotationTime());
  _untilNext.Clear();
  EndCountdown();
}

// One line for each character or item, even if the table has several drops of it.
static std::vector<GachaInfoItem> LinesOf(const RewardInfoList& table) {
  std::vector<std::shared_ptr<RewardDrop>> drops;
  for (const auto* part : {&table.Guaranteed, &table.Possible}) {
    for (const auto& entry : *part) {
      if (entry->Drop && entry->Drop->GetGameItem()) drops.push_back(entry->Drop);
    }
  }
  std::ranges::stable_sort(drops, [](const auto& x, const auto& y) { return GachaInfoComparer()(*x, *y) < 0; });
  std::vector<GachaInfoItem> lines;
  for (const auto& drop : drops) {
    const auto item = drop->GetGameItem();
    const auto* piece = dynamic_cast<const GICharacterPiece*>(item.get());
    const std::string id = piece ? piece->CharacterId() : item->Id();
    const auto existing = std::ranges::find(lines, id, &GachaInfoItem::ItemId);
    if (existing != lines.end()) {
      existing->Min = std::min(existing->Min, drop->Min);
      existing->Max = std::max(existing->Max, drop->Max);
      continue;
    }
    lines.push_back({.ItemId = id,
                     .Name = PrizeNameOf(*item),
                     .Min = drop->Min,
                     .Max = drop->Max,
                     .IsCharacter = piece != nullptr,
                     .IsSpecialDrop = drop->IsSpecial});
  }
  return lines;
}

void GachaInfoViewModel::ShowDrops() {
  ShowTimeLeft();
  const auto wheels = The<GachaFacade>();
  const auto rewards = The<RewardsFacade>();
  const auto& wheel = wheels->CurrentGacha();
  if (!wheel) return;
  const auto region = The<GameItemFacade>()->GetGameItemById<GIRegion>(wheel->RegionId());
  TitleMessageKey =
      region && !region->Name().empty() ? Engine::ToUpper(Localized("gacha_" + region->Name() + "_name")) : "";
  CurrentDrops = NextDrops = std::vector<GachaInfoItem>();
  rewards->GetGachaRewardHashInfo(wheel->HashReference(),
                                  _current.MakeCallback([this](const auto& table) { CurrentDrops = LinesOf(*table); }));
  const auto next = wheels->CurrentGachaHasRotation() ? wheels->GetNextGacha("") : nullptr;
  HasNextDrops = next != nullptr;
  _next.Forget();
  if (!next) return;
  rewards->GetGachaRewardHashInfo(next->HashReference(),
                                  _next.MakeCallback([this](const auto& table) { NextDrops = LinesOf(*table); }));
}

void GachaInfoViewModel::Close() { ClosePopup(*this); }

// ---- Its lines

void GachaInfoItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  const auto* line = data.As<GachaInfoItem>();
  if (!line) return;
  const auto item = The<GameItemFacade>()->GetModelById(line->ItemId);
  Name = line->Name;
  Amount = std::to_string(line->Min) + (line->Min == line->Max ? "" : " - " + std::to_string(line->Max));
  EvoLevel = line->EvoLevel;
  IsCharacter = line->IsCharacter;
  IsSpecialDrop = line->IsSpecialDrop;
  GameItem = item;
  CharacterGameItem = std::dynamic_pointer_cast<GICharacter>(item);
  if (line->IsCharacter) TazoIndex = The<CharacterFacade>()->GetTazoIndexByCharacterId(line->ItemId, 1);
}

}  // namespace Quib
