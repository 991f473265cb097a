#include "reader/games/GameOverlayExtended.h"
#include "scene/ComponentType.h"

// Breaks the lines of a right-to-left task anew when the card that holds it opens.
class GameInfoArabicRepairer : public Component {
public:
    void Describe(Fields& fields) override {
        Component::Describe(fields);
        fields("gameOverlay", gameOverlay)("maxWidth", maxWidth);
        fields.Operation("OnLoadPageRepair", &GameInfoArabicRepairer::OnLoadPageRepair);
    }

    void OnLoadPageRepair() {
        if (gameOverlay) gameOverlay->RepairArabicGameInfo(maxWidth);
    }

protected:
    void OnEnable() override { OnLoadPageRepair(); }

private:
    Ref<GameOverlayExtended> gameOverlay;
    float maxWidth = 1100;
};

REGISTER_COMPONENT(GameInfoArabicRepairer);
