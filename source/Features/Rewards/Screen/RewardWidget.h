#pragma once

#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardData.h"
#include "source/Features/Rewards/RewardsStates.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// The part of the reward screen that shows one reward. It comes in when the reward is revealed; from then on a tap
// explains it. Base has the look: Reveal() lets it come in, Skip() shows it at once during the animation, and
// ShowAtOnce() is for screens without animation.
template <class Reward, class Base>
class RewardWidget : public Base {
 public:
  void SetData(const Engine::Any& data) override {
    if (auto reward = data.TryShare<Reward>()) {
      Forget();
      _reward = std::move(reward);
    }
    Base::SetData(data);
  }
  void OnShow() override {
    Base::OnShow();
    if (!_reward) return;
    Draw(*_reward);
    if (_reward->RunWithAnimation) {
      StopListening();  // OnShow may be called twice
      _reward->RewardRevealing.Add(Engine::Bind<&RewardWidget::HandleRevealing>(this));
      _reward->SkipReward.Add(Engine::Bind<&RewardWidget::HandleSkipped>(this));
    } else {
      _isRevealed = true;
      Base::ShowAtOnce();
    }
  }
  void OnHide() override {
    Forget();
    Base::OnHide();
  }
  void OnClick(Engine::Ref<Engine::UiRect>) {
    if (_reward && _isRevealed) Explain(*_reward);
  }

 protected:
  virtual void Draw(Reward& reward) = 0;
  virtual void Explain(const Reward& reward) {
    if (reward.GameItem) InfoRewardPopupData{.GameItem = reward.GameItem}.Open(ExplainingState);
  }
  static constexpr const char* ExplainingState = RewardsStates::INFO_REWARD_SYSTEM_SUMMARY;

 private:
  void HandleRevealing() {
    _isRevealed = true;
    Base::Reveal();
  }
  void HandleSkipped() {
    _isRevealed = true;
    Base::Skip();
  }
  void StopListening() {
    _reward->RewardRevealing.Remove(Engine::Bind<&RewardWidget::HandleRevealing>(this));
    _reward->SkipReward.Remove(Engine::Bind<&RewardWidget::HandleSkipped>(this));
  }
  void Forget() {
    if (_reward) StopListening();
    _reward = nullptr;
    _isRevealed = false;
  }

  std::shared_ptr<Reward> _reward;
  bool _isRevealed = false;
};

}  // namespace Quib
