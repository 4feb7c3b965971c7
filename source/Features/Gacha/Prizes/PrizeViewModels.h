#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

class GICharacter;
class GIItemDropEntity;
class GIModel;
struct GachaDrop;

// A prize: its amount, and the player's total, which is counted up.
class PrizeViewModel : public ViewModel {
 public:
  // PiecesLimit: how many the player needs; empty: there is no fixed number.
  PropertyBinding<std::string> PrizeName, PiecesLimit;
  PropertyBinding<int32_t> PrizeAmount, Pieces;
  PropertyBinding<float> PiecesProgress;  // 0 to 1
  PropertyBinding<bool> IsEnough;
  PropertyBinding<Engine::Color> PiecesTextColor;
  PropertyBinding<bool> Special;
  PropertyBinding<bool> IsCounted;  // Pieces says how many the player has

  void SetData(const Engine::Any& data) override;  // a GIItemDropEntity
  void OnShow() override;
  void OnHide() override;
  void OnStartPiecesValueFlow();

 protected:
  virtual void Show(const std::shared_ptr<GIModel>& item) = 0;
  void ShowPieces(int32_t had, int32_t needed);
  int32_t HadBefore(int32_t now) const;  // from the drop, or else the total without the prize

 private:
  void ShowCount(int32_t pieces);

  std::shared_ptr<GIItemDropEntity> _drop;
  int32_t _had = 0, _needed = 0;  // _needed: 0 if there is no fixed number, below 0 if nothing more is needed
  Engine::RoutineHandle _counting;
  DESCRIBED(PrizeViewModel)
};

class PrizeCharacterPieceViewModel : public PrizeViewModel {
 public:
  PropertyBinding<int32_t> Rarity, EvoLevel;  // 0: not owned
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<bool> Unlocked;
  // A shader draws characters that the player doesn't have without colours.
  PropertyBinding<Engine::Color> PictureColor;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<std::string> NextStep;  // empty: the player needs more pieces for it

 private:
  void Show(const std::shared_ptr<GIModel>& item) override;
  DESCRIBED(PrizeCharacterPieceViewModel)
};

class PrizeMaterialViewModel : public PrizeViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> MaterialItem;
  PropertyBinding<std::string> GadgetPicturePath;  // of gadgets that the catalogue doesn't know yet

  void ShowUnknownGadgets(const GachaDrop& gadgets);

 private:
  void Show(const std::shared_ptr<GIModel>& item) override;
  DESCRIBED(PrizeMaterialViewModel)
};

class PrizeGadgetViewModel : public PrizeViewModel {
 public:
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;

  void OnHide() override;

 private:
  void Show(const std::shared_ptr<GIModel>& item) override;
  void HandleLook();

  GadgetLook _look;
  DESCRIBED(PrizeGadgetViewModel)
};

}  // namespace Quib
