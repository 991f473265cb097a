/*
 * Ties a record of the book to an object in the scene. Load stores the page and the record and
 * places the object; derived layers then request their resources, and a count of answers decides
 * when loading is finished. The transform setters change the object and tell listeners, while the
 * record keeps its values until UpdateFromTransform copies them over. Several getters cope with a
 * missing record, but the loading and resource methods need one.
 */
#include "book_runtime/layers/Layer.h"

#include "book_runtime/layers/Rotation.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/ResourceHandler.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"
#include "ui/RectTransform.h"

void Layer::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Value("guid", &Layer::GetLayerGuid)
        .Value("layerName", &Layer::GetLayerName)
        .Value("isActive", &Layer::IsActive)
        .Value("isLoaded", &Layer::IsLoaded)
        .Value("isInteracting", &Layer::IsInteracting)
        .Value("isInteractionEnabled", &Layer::IsInteractionEnabled)
        .Value("isPlayingAnimation", &Layer::IsPlayingAnimation)
        .Operation("SetActive", &Layer::SetActive)
        .Operation("StopInteraction", &Layer::StopInteraction);
}

void Layer::OnCreate() {
    // The rotation methods and SetActive use these two without a check, so the object must carry
    // both components.
    mRotation = GetObject().Get<Rotation>();
    mCanvasGroup = GetObject().Get<CanvasGroup>();
}

// Loading

void Layer::Load(Page* aPage, std::shared_ptr<Xml::Layer> aData) {
    mPage = aPage;
    aPage->EventPageLoaded.Add(this, &Layer::OnPageLoaded);
    // Must come before the next two calls: without a record the name would be empty and
    // ResetTransform would do nothing.
    mData = std::move(aData);
    GetObject().SetName(GetLayerName());
    ResetTransform();
}

void Layer::OnPageLoaded() {
    // Looked up only when the page is loaded, since the target may be a layer that is loaded after
    // this one.
    if (!mData->target.empty()) SetInteractionTarget(mPage->GetLayer(mData->target));
}

void Layer::LoadFinished() {
    mIsLoading = false;
    mIsLoaded = true;
    // Sent again after each later load, so a listener must expect more than one call.
    EventLoaded();
}

void Layer::LoadAllResources() {
    // A copy, because an answer can come during the loop and a listener may then change the list
    // in the record.
    const auto resources = mData->resources;
    mCountsResources = true;
    // Raised by the whole number before the first request. If it grew one by one, an immediate
    // first answer would make 1 of 1 and finish too early. Neither number is set back: after 3
    // resources, loading them again counts from 3 to 6.
    mLoadTarget += static_cast<int>(resources.size());
    if (resources.empty()) LoadFinished();
    for (std::size_t i = 0; i < resources.size(); ++i) LoadResource(resources[i], static_cast<int>(i));
}

// A derived layer that counts its resources has to end each request in OnResourceLoaded, or the
// target is not reached.
void Layer::LoadResource(const std::string&, int) {}

void Layer::OnResourceLoaded() {
    EventResourceLoaded();
    if (mCountsResources && ++mLoadCounter == mLoadTarget) LoadFinished();
}

void Layer::LoadPicture(const std::string& aGuid, std::function<void(std::shared_ptr<Texture>)> aAnswer) {
    // The answer then comes before this method returns, so callers must have their state ready
    // when they call.
    if (!ResourceHandler::Instance) return aAnswer(nullptr);
    const auto answer = [aAnswer = std::move(aAnswer)](const std::string&, std::shared_ptr<Texture> texture) {
        aAnswer(std::move(texture));
    };
    ResourceHandler::Instance->LoadImage(*this, aGuid, answer, true);
}

// Record

void Layer::SetPage(Page* aPage) { mPage = aPage; }
std::string Layer::GetLayerGuid() const { return mData ? mData->guid : ""; }
std::string Layer::GetLayerName() const { return mData ? mData->name : ""; }

void Layer::SetLayerName(const std::string& aName) {
    if (mData) mData->name = aName;
    GetObject().SetName(aName);
}

Layer::LayerType Layer::GetType() const { return static_cast<LayerType>(mData ? mData->type : 0); }

void Layer::SetType(LayerType aType) {
    if (mData) mData->type = static_cast<int>(aType);
}

int Layer::GetSiblingIndex() const { return mData ? mData->index : 0; }

void Layer::SetSiblingIndex(int aIndex) {
    if (mData) mData->index = aIndex;
    // The record keeps a negative index as given, but the object gets 0, since a negative number
    // would turn into a huge one in the cast.
    GetObject().SetSiblingIndex(static_cast<std::size_t>(std::max(aIndex, 0)));
}

// Visible state

void Layer::SetActive(bool aIsActive) {
    mIsActive = aIsActive;
    // The layer is hidden through its canvas group and the scene object stays as it is. Turning
    // off the blocking lets pointers reach what lies behind the hidden layer.
    mCanvasGroup->SetAlpha(aIsActive ? 1 : 0);
    mCanvasGroup->SetInteractable(aIsActive);
    mCanvasGroup->SetBlockingPointers(aIsActive);
    (aIsActive ? EventActivated : EventDeactivated)(this);
    const auto event = aIsActive ? Xml::LayerEventType::OnActivate : Xml::LayerEventType::OnDeactivate;
    if (HasEvent(event)) FireEventActions(event);
}

// A layer without a record counts as active from the start.
bool Layer::IsStartActive() const { return !mData || mData->startactive; }

void Layer::SetStartActive(bool aIsActive) {
    if (mData) mData->startactive = aIsActive;
    SetActive(aIsActive);
}

// Transform

Vec2 Layer::GetPosition() const { return GetRect().GetPosition(); }
Vec2 Layer::GetLocalPosition() const { return GetRect().GetLocalPosition(); }
Vec2 Layer::GetAnchoredPosition() const { return GetRect().GetAnchoredPosition(); }
float Layer::GetRotation() const { return mRotation->GetZ(); }
Vec2 Layer::GetPivot() const { return GetRect().GetPivot(); }
Vec2 Layer::GetScale() const { return GetRect().GetScale(); }
Vec2 Layer::GetSize() const { return GetRect().GetSize(); }

void Layer::SetPosition(Vec2 aPosition) {
    // As with the other setters below, the record is not touched, so ResetTransform would undo the
    // change unless UpdateFromTransform was called before.
    GetRect().SetPosition(aPosition);
    EventTransformChanged(this, TransformType::Position);
}
void Layer::SetLocalPosition(Vec2 aPosition) {
    GetRect().SetLocalPosition(aPosition);
    EventTransformChanged(this, TransformType::Position);
}
void Layer::SetAnchoredPosition(Vec2 aPosition) {
    GetRect().SetAnchoredPosition(aPosition);
    EventTransformChanged(this, TransformType::Position);
}
void Layer::SetRotation(float aDegrees) {
    mRotation->SetZ(aDegrees);
    EventTransformChanged(this, TransformType::Rotation);
}
void Layer::SetPivot(Vec2 aPivot) {
    GetRect().SetPivot(aPivot);
    EventTransformChanged(this, TransformType::Pivot);
}
void Layer::SetScale(Vec2 aScale) {
    GetRect().SetScale(aScale);
    EventTransformChanged(this, TransformType::Scale);
}
void Layer::SetSize(Vec2 aSize) {
    GetRect().SetSize(aSize);
    EventTransformChanged(this, TransformType::Size);
}

void Layer::ResetTransform() {
    if (!mData) return;
    // Written straight to the components and not through the setters, so EventTransformChanged is
    // not sent.
    mRotation->SetZ(mData->rotation);
    RectTransform& rect = GetRect();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetPivot(mData->pivot);
    rect.SetSize(mData->size);
    rect.SetScale(mData->scale.GetXY());
    // Comes last, so that none of the values set above can move the layer away from its recorded
    // place.
    rect.SetLocalPosition(mData->position.GetXY());
}

void Layer::UpdateFromTransform() {
    const Vec2 position = GetLocalPosition();
    const Vec2 scale = GetScale();
    // The rect has only x and y, so the z of position and scale is carried over from the record.
    mData->position = {position.x, position.y, mData->position.z};
    mData->rotation = GetRotation();
    mData->pivot = GetPivot();
    mData->size = GetSize();
    mData->scale = {scale.x, scale.y, mData->scale.z};
}

// Resources

std::string Layer::GetResourceGuid(int aIndex) const {
    const auto& resources = mData->resources;
    // An index outside the list gives an empty guid, so callers can ask for an optional resource
    // without checking first.
    return aIndex >= 0 && aIndex < std::ssize(resources) ? resources[static_cast<std::size_t>(aIndex)] : "";
}

void Layer::SetResource(const std::string& aGuid, int aIndex) {
    if (aIndex < 0) return;
    auto& resources = mData->resources;
    const auto index = static_cast<std::size_t>(aIndex);
    // The list only grows: index 4 in a list of 2 makes it 5 long, with empty guids at 2 and 3.
    resources.resize(std::max(resources.size(), index + 1));
    resources[index] = aGuid;
    // One more answer is expected, and it must be counted before the request, which may be
    // answered at once.
    if (mCountsResources) ++mLoadTarget;
    LoadResource(aGuid, aIndex);
}

void Layer::ClearResource(const std::string& aGuid) {
    const auto& resources = mData->resources;
    const auto found = std::find(resources.begin(), resources.end(), aGuid);
    // The first match is emptied and not erased, because layers tell their resources apart by
    // index and the later ones would move up.
    if (found != resources.end()) SetResource("", static_cast<int>(found - resources.begin()));
}

void Layer::ResetResources() {
    const auto resources = mData->resources;
    // Loaded as one batch, so that LoadFinished comes once at the end. One by one, three immediate
    // answers would finish the layer three times.
    if (mCountsResources && !resources.empty()) return LoadAllResources();
    for (std::size_t i = 0; i < resources.size(); ++i) SetResource(resources[i], static_cast<int>(i));
}
