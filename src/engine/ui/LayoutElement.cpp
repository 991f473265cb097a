/*
 * Holds fixed needs that compete by priority with those of the object's other contents, and marks
 * the layout dirty when its fields are set.
 */
#include "ui/LayoutElement.h"

#include "scene/ComponentType.h"
#include "ui/Layout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(LayoutElement);

void LayoutElement::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("minWidth", mWidth.minimum)("minHeight", mHeight.minimum);
    fields("preferredWidth", mWidth.preferred)("preferredHeight", mHeight.preferred);
    fields("flexibleWidth", mWidth.flexible)("flexibleHeight", mHeight.flexible);
    fields("priority", mPriority)("ignoresLayout", mIsIgnoringLayout);
}

// Minimum and flexible numbers stay as they are. A negative coordinate leaves the preferred size
// on that axis to the content.
void LayoutElement::SetPreferredSize(Vec2 size) {
    SetWidth({mWidth.minimum, size.x, mWidth.flexible});
    SetHeight({mHeight.minimum, size.y, mHeight.flexible});
}

void LayoutElement::OnFieldsSet() {
    GetRect().OnPlaceChanged();
    Layout::SetDirty(GetRect());
}
