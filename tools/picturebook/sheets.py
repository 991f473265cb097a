"""Puts pictures of one size side by side, each under its name."""

from .drawing import RGB, cairo

COLUMNS, ROWS = 2, 3
LONGEST_SIDE = 2000
GAP, LABEL = 12, 36


def write_sheet(pictures, target):
    images = [cairo.cairo_image_surface_create_from_png(bytes(picture)) for picture in pictures]
    width, height = cairo.cairo_image_surface_get_width(images[0]), cairo.cairo_image_surface_get_height(images[0])
    scale = min((LONGEST_SIDE / COLUMNS - GAP) / width, (LONGEST_SIDE / ROWS - LABEL) / height)
    across, down = int(width * scale) + GAP, int(height * scale) + LABEL
    sheet = cairo.cairo_image_surface_create(RGB, COLUMNS * across - GAP, -(-len(images) // COLUMNS) * down)
    context = cairo.cairo_create(sheet)
    cairo.cairo_select_font_face(context, b"Andika", 0, 1)
    cairo.cairo_set_font_size(context, 24)
    for number, (picture, image) in enumerate(zip(pictures, images)):
        cairo.cairo_save(context)
        cairo.cairo_translate(context, number % COLUMNS * across, number // COLUMNS * down + LABEL)
        cairo.cairo_set_source_rgba(context, 1, 1, 1, 1)
        cairo.cairo_move_to(context, 4, -9)
        cairo.cairo_show_text(context, f"{picture.parent.name}/{picture.stem}".encode())
        cairo.cairo_scale(context, scale, scale)
        cairo.cairo_set_source_surface(context, image, 0, 0)
        cairo.cairo_paint(context)
        cairo.cairo_restore(context)
        cairo.cairo_surface_destroy(image)
    cairo.cairo_destroy(context)
    cairo.cairo_surface_write_to_png(sheet, bytes(target))
    cairo.cairo_surface_destroy(sheet)
