#pragma once

#include <gtest/gtest.h>

#include "Engine.h"
#include "draw/Image.h"
#include "draw/Screen.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/Canvas.h"
#include "ui/RectTransform.h"

// A white screen of 100 x 100 pixels, on which tests put what they look at.
class DrawTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Engine::Start({.size = {100, 100}, .isHidden = true}); }
    static void TearDownTestSuite() { Engine::Stop(); }

    void SetUp() override {
        root = &SceneObject::Create("Canvas");
        root->Add<Canvas>();
        Add<Image>({0, 0, 100, 100});
    }
    void TearDown() override { Scene::Clear(); }

    // `place` is in pixels from the lower left corner of the screen.
    template <class T>
    T& Add(Rect place, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("", parent ? parent : root);
        object.GetRect().SetAnchors({0, 0}, {0, 0});
        object.GetRect().SetSizeDelta(place.Size());
        object.GetRect().SetAnchoredPosition(place.Center());
        return object.Add<T>();
    }

    static std::shared_ptr<Texture> Draw() {
        FrameLoop::RunFrame(0.1f);
        return Screen::Read();
    }

    // A letter for the colour in the middle of each square of 10 x 10 pixels, row by row from the top.
    static std::string Sketch(const Texture& texture) {
        std::string rows;
        for (int y = texture.GetHeight() - 5; y > 0; y -= 10) {
            rows += '\n';
            for (int x = 5; x < texture.GetWidth(); x += 10) rows += FindLetter(texture.GetPixel(x, y));
        }
        return rows;
    }

    // The same the other way round: squares of the given size.
    static std::shared_ptr<Texture> Paint(const std::vector<std::string>& rows, int size = 10) {
        const int width = int(rows[0].size()) * size;
        const int height = int(rows.size()) * size;
        auto texture = std::make_shared<Texture>(width, height,
                                                 std::vector<std::uint8_t>(std::size_t(width * height * 4)));
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                const char letter = rows[std::size_t((height - 1 - y) / size)][std::size_t(x / size)];
                texture->SetPixel(x, y, letters.at(letter));
            }
        }
        return texture;
    }

    SceneObject* root = nullptr;

private:
    static char FindLetter(Color color) {
        for (const auto& [letter, known] : letters) {
            if (color == known) return letter;
        }
        return '?';
    }

    inline static const std::map<char, Color> letters{
        {'.', {1, 1, 1, 1}}, {'k', {0, 0, 0, 1}}, {'r', {1, 0, 0, 1}}, {'g', {0, 1, 0, 1}},
        {'b', {0, 0, 1, 1}}, {'y', {1, 1, 0, 1}}, {' ', {0, 0, 0, 0}},
    };
};
