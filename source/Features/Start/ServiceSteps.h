#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

class InitializeRegions : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class InitializeClientServices : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

// Fetches the server's switches for this player. The start doesn't include this step: the values that come with the
// game apply.
class InitializeSegmentationVariable : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class InitializeRulesEngine : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class InitializeAdvertisementManager : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

// Asks for the player's consent to the use of personal data, where the law requires it.
class GDPRStep : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class InitializeNotificationBadgeManager : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

// The last step: the game itself begins.
class PreloadScenes : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

}  // namespace Quib
