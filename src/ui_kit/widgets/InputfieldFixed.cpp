#include "scene/ComponentType.h"
#include "ui/TextInput.h"

// A text input that can be told from the others by its type.
class InputfieldFixed : public TextInput {};

REGISTER_COMPONENT(InputfieldFixed);
