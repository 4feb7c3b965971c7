#include "source/Battle/Skills/VadovContext.h"

#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

VadovContext::VadovContext(Battle::VadovModel& model)
    : VadovModel(model), _arena(model.Arena), _wantedEvents(model.WantedEvents) {
  _arena.CountStep();
}

void VadovContext::SetCurrentOutcomes(OutcomeView outcomes) {
  _current = outcomes;
  _currentKinds = KindsIn(outcomes);
}

void VadovContext::CopyAllOutcomesOf(const VadovContext& other) {
  ShareCurrentOutcomesOf(other);
  if (!other.NewOutcomes.empty()) AddToCurrent(other.NewOutcomes);
}

void VadovContext::AddToCurrent(OutcomeView outcomes) {
  if (_current.data() != _ownCurrent.data()) _ownCurrent.assign(_current.begin(), _current.end());
  _ownCurrent.Append(outcomes);
  _current = _ownCurrent;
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
static std::string DescribeList(const char* title, const List& list, Text getText) {
  std::string text;
  for (const auto* item : list) text += (text.empty() ? " - " : "\n - ") + (item ? getText(*item) : "null");
  return text.empty() ? text : std::string(title) + "\n" + text;
}

std::string VadovContext::ToString() const {
  auto getOutcome = [](const BaseEffectOutcome& outcome) { return outcome.ToString(); };
  auto getEvent = [](const BaseVadovFlowEvent& event) { return Engine::EnumName(event.Kind); };
  std::string text = "[" + Engine::TypeName(typeid(*this)) + "]\n";
  std::string current = DescribeList("**Current Outcomes**", CurrentOutcomes(), getOutcome);
  std::string made = DescribeList("**New Outcomes**", NewOutcomes, getOutcome);
  if (!current.empty()) text += current + "\n";
  if (!made.empty()) text += made + "\n";
  return text + DescribeList("**Events**", Events, getEvent);
}

}  // namespace Quib::Battle
