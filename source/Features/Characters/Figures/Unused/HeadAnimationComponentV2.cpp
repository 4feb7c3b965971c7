#include "source/Features/Characters/Figures/Unused/HeadAnimationComponentV2.h"

#include <map>

namespace Quib {

DESCRIBE(HeadAnimationComponentV2, Engine::Component, _heads, SetCharacterHead, ActivateHeadByIndex);

static const std::map<std::string, int32_t> _moods = {{"default", 0}, {"angry", 1},  {"sad", 2},
                                                      {"busted", 2},  {"scared", 3}, {"surprised", 3}};

void HeadAnimationComponentV2::HandleSceneStart() { ActivateHeadByIndex(0); }
void HeadAnimationComponentV2::SetCharacterHead(const std::string& mood) { ActivateHeadByIndex(GetHeadIndex(mood)); }

Engine::Ref<Engine::SceneObject> HeadAnimationComponentV2::Head(int32_t index) const {
  return index >= 0 && size_t(index) < _heads.size() ? _heads[size_t(index)] : nullptr;
}
void HeadAnimationComponentV2::ActivateHeadByIndex(int32_t index) {
  const auto head = Head(index);
  if (!head) return;
  if (const auto former = Head(_currentHead)) former->SetActive(false);
  _currentHead = index;
  head->SetActive(true);
}

int32_t HeadAnimationComponentV2::GetHeadIndex(const std::string& mood) const {
  const auto found = _moods.find(mood);
  return found == _moods.end() ? _currentHead : found->second;
}

void HeadAnimationComponentV2::CopyTo(HeadAnimationComponentV2& target) const {
  target._heads.assign(_heads.size(), nullptr);
  for (size_t i = 0; i < _heads.size(); ++i) {
    if (_heads[i]) target._heads[i] = target.Owner().Child(_heads[i]->Name);
  }
}

}  // namespace Quib
