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

// Fetches the server's switches for this player. The start of the game goes without them: they have usual values.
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

// Asks the player for his consent where he must be asked.
class GDPRStep : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class InitializeNotificationBadgeManager : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

// The last step: the game begins.
class PreloadScenes : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

}  // namespace Quib
