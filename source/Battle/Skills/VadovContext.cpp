#include "source/Battle/Skills/VadovContext.h"

#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

VadovContext::VadovContext(Battle::VadovModel& model)
    : VadovModel(model), _arena(model.Arena), _wantedEvents(model.WantedEvents) {
  _arena.CountStep();
}

void VadovContext::SeeOutcomes(OutcomeView outcomes) {
  _seen = outcomes;
  _currentKinds = KindsIn(outcomes);
  _ownsCurrent = false;
}

void VadovContext::SeeAllOutcomesOf(const VadovContext& other) {
  SeeOutcomesOf(other);
  if (other.NewOutcomes.empty()) return;
  _current.assign(_seen.begin(), _seen.end());
  _current.insert(_current.end(), other.NewOutcomes.begin(), other.NewOutcomes.end());
  _currentKinds |= KindsIn(other.NewOutcomes);
  _ownsCurrent = true;
}

void VadovContext::AddToCurrent(BaseEffectOutcome& outcome) {
  if (!_ownsCurrent) _current.assign(_seen.begin(), _seen.end());
  _ownsCurrent = true;
  _current.push_back(&outcome);
  _currentKinds |= KindsOf(outcome.Kind);
}

void VadovContext::MoveNewToCurrent() {
  for (BaseEffectOutcome* outcome : NewOutcomes) AddToCurrent(*outcome);
  NewOutcomes.clear();
}

void VadovContext::RemoveNew(OutcomeKinds kinds) {
  NewOutcomes.RemoveIf([&](const BaseEffectOutcome* outcome) { return outcome->IsAny(kinds); });
}

void VadovContext::TakeOver(const VadovContext& lower) {
  NewOutcomes.insert(NewOutcomes.end(), lower.NewOutcomes.begin(), lower.NewOutcomes.end());
  Events.Append(lower.Events);
}

template <class List, class Text>
static std::string Tell(const char* title, const List& list, Text getText) {
  std::string text;
  for (const auto* item : list) text += (text.empty() ? " - " : "\n - ") + (item ? getText(*item) : "null");
  return text.empty() ? text : std::string(title) + "\n" + text;
}

std::string VadovContext::ToString() const {
  auto getOutcome = [](const BaseEffectOutcome& outcome) { return outcome.ToString(); };
  auto getEvent = [](const BaseVadovFlowEvent& event) { return Engine::EnumName(event.Kind); };
  std::string text = "[" + Engine::TypeName(typeid(*this)) + "]\n";
  std::string current = Tell("**Current Outcomes**", CurrentOutcomes(), getOutcome);
  std::string made = Tell("**New Outcomes**", NewOutcomes, getOutcome);
  if (!current.empty()) text += current + "\n";
  if (!made.empty()) text += made + "\n";
  return text + Tell("**Events**", Events, getEvent);
}

}  // namespace Quib::Battle
