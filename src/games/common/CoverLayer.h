#pragma once

class Layer;
class SceneObject;

// Moves a part of a game into a layer of the page, so that it covers the layer exactly and goes where the
// layer goes.
void CoverLayer(SceneObject& aPart, const Layer& aLayer);

// Scales such a part down until all that its layout holds has room on the layer.
void FitOnLayer(SceneObject& aPart);
