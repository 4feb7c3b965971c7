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
}

void VadovContext::SeeAllOutcomesOf(const VadovContext& other) {
  SeeOutcomesOf(other);
  if (!other.NewOutcomes.empty()) AddToCurrent(other.NewOutcomes);
}

void VadovContext::AddToCurrent(OutcomeView outcomes) {
  if (_seen.data() != _joined.data()) _joined.assign(_seen.begin(), _seen.end());
  _joined.Append(outcomes);
  _seen = _joined;
  _currentKinds |= KindsIn(outcomes);
}

void VadovContext::AddToCurrent(BaseEffectOutcome& outcome) {
  BaseEffectOutcome* one = &outcome;
  AddToCurrent({&one, 1});
}

void VadovContext::MoveNewToCurrent() {
  AddToCurrent(NewOutcomes);
  NewOutcomes.clear();
}

void VadovContext::RemoveNew(OutcomeKinds kinds) {
  NewOutcomes.RemoveIf([&](const BaseEffectOutcome* outcome) { return outcome->IsAny(kinds); });
}

void VadovContext::TakeOver(const VadovContext& lower) {
  NewOutcomes.Append(lower.NewOutcomes);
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
