#pragma once

#include <optional>
#include <set>

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class ChatFacade;
struct ChatMessage;
struct FeatureUnlockedMessage;

// The button that opens the player's alliance, with the number of members in its chat and the last messages.
class HomeChatBalloonViewModel : public InitializableViewModel {
 public:
  static constexpr const char *ALLIANCE_STATE = "ALLIANCE", *ALLIANCE_WARS_STATE = "ALLIANCE_WARS";

  PropertyBinding<bool> ShowAllianceChatIcon, ShowAllianceChatCount, ShowAllianceChatBalloon;
  PropertyBinding<std::string> ChatOnlineMembersCount;
  // The older of the two messages, and the newer
  PropertyBinding<std::string> ChatOwner1, ChatMessage1, ChatOwner2, ChatMessage2;
  PropertyBinding<bool> IsSystemMessage1, IsSystemMessage2;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnChatClick();

 private:
  using Messages = std::optional<std::vector<ChatMessage>>;  // none: they could not be loaded

  void ListenToChat();
  void SetUpChannel();
  void UpdateVisibility();
  void SetBalloon(bool isWanted);
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleUnlocked(const FeatureUnlockedMessage& message);
  void HandleMembers(const std::set<std::string>& online);
  void HandleMessages(const std::string& channel, const Messages& messages);
  void HandleMessage(const std::string& channel, const ChatMessage& message);

  struct Line {
    std::string Owner, Text;
    bool IsSystemMessage = false;
  };
  static std::optional<Line> LineOf(const ChatMessage& message);  // none: the message has nothing to show
  void Show(const Line& older, const Line& newer);
  Line Newer() const { return {ChatOwner2, ChatMessage2, IsSystemMessage2}; }
  Line Older() const { return {ChatOwner1, ChatMessage1, IsSystemMessage1}; }
  void ForgetOtherChannel();

  Engine::Ref<ChatFacade> _chat;
  std::string _channel, _shownChannel;
  bool _isListening = false;
  bool _hidesBalloon = false;    // the player is opening the chat itself
  bool _awaitsTutorial = false;  // the tutorial first leads the player to the alliances
  DESCRIBED(HomeChatBalloonViewModel)
};

}  // namespace Quib
