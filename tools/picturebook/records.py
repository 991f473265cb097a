"""Writes records, made of dictionaries and lists, as the XML of a book."""

import math
import xml.etree.ElementTree as ET


class Attributes(dict):
    """Written as attributes instead of elements."""


def variables(**values):
    return "Variable", [Attributes(name=name, value=str(value)) for name, value in values.items()]


def write_xml(path, name, record):
    root = element(name, record)
    ET.indent(root)
    ET.ElementTree(root).write(path, encoding="utf-8", xml_declaration=True)


def element(name, value):
    """A list is a pair: the name of its items, and the items."""
    if isinstance(value, Attributes):
        return ET.Element(name, value)
    node = ET.Element(name)
    match value:
        case dict():
            node.extend(element(key, child) for key, child in value.items())
        case (item, list() as children):
            node.extend(element(item, child) for child in children)
        case bool():
            node.text = str(value).lower()
        case float() if math.isfinite(value):
            node.text = f"{value:.6g}"
        case _:
            node.text = str(value)
    return node
