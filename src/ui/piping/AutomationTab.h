#pragma once

class FieldSet;
class QWidget;
struct PipingDocument;

// A page for the presets of each kind of module, and one for the pipe sizes that Auto-Size may take.
QWidget *automationTab(FieldSet &fields, PipingDocument &document);
