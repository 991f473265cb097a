#include "book_runtime/game_base/GamePlayResult.h"
#include "games/drag_and_drop/DragAndDrop.h"
#include "scene/ComponentType.h"

// Drag and drop that counts as a game with words.
class WordPairing : public DragAndDrop {
public:
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override {
        return CreateResult<WordPairingResult>(GetDataItemCount());
    }
};

REGISTER_COMPONENT(WordPairing);
