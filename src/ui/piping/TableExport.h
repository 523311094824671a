#pragma once

class ReviewTable;

// Asks for a file and writes the table into it as it stands.
void exportTable(const ReviewTable &table);
