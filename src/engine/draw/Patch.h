#pragma once

#include "draw/Mesh.h"

// A rectangle that shows a part of a texture, and the shapes that can be made of it.
struct Patch {
    Rect place;
    Color color;
    Rect uv{0, 0, 1, 1};

    void AddTo(Mesh& mesh) const { mesh.AddQuad(place, color, uv); }
    void AddRounded(Mesh& mesh, float radius) const;
    // As the only shape of a mesh, which lets the renderer leave out what is hidden.
    void AddPanel(Mesh& mesh, float radius = 0) const;
    // A line of this width inside the rounded rectangle's edge.
    void AddOutline(Mesh& mesh, float radius, float width) const;
    // The part of a ring of this width that a hand sweeps over, from the top.
    void AddArc(Mesh& mesh, float width, float amount, bool isClockwise) const;
    // As the light falls round a rounded rectangle: full within, gone `blur` outside its edge.
    void AddBlurred(Mesh& mesh, float radius, float blur) const;
    // What a hand sweeps over that turns round the middle, from the top.
    void AddSector(Mesh& mesh, float amount, bool isClockwise) const;
    // Keeps the borders' sizes; the middle is stretched, or repeated in tiles of the given size. Borders are
    // given in the rectangle and in the texture.
    void AddSliced(Mesh& mesh, Margins border, Margins uvBorder, Vec2 tile = {}) const;

private:
    std::vector<Vec2> FindRoundedOutline(float radius, int steps) const;
    // Between two lines of as many points.
    void AddBand(Mesh& mesh, const std::vector<Vec2>& outer, const std::vector<Vec2>& inner) const;
    Vertex At(Vec2 point) const;
    void AddFan(Mesh& mesh, const std::vector<Vec2>& outline) const;  // round the middle
    // Closed, with a quad for the middle and corners of `steps` pieces. Its last vertices are the outline.
    void AddRounded(Mesh& mesh, float radius, int steps) const;
};
