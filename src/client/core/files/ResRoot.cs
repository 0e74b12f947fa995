/*
 * Turns the bytes of a table file into named tables made of columns. ResRoot.Read decrypts them
 * and walks the nested records with Reader: the root holds names and tables, a table its columns,
 * a column its key and cells. The walk checks every length but only notes the offsets of the
 * cells; Cells decodes a text on its first read. All columns share the one decrypted array, so it
 * stays in memory as long as any of them and must not be changed.
 */
using System.Collections;
using System.Text;
using Banners.Messages;

namespace Banners.Client;

public static partial class ResTableContainer
{
    /// <summary>
    /// All tables as they lie in their file. One walk over the bytes notes where each cell begins; a cell becomes
    /// a text when somebody reads it.
    /// </summary>
    public sealed class ResRoot
    {
        /// <summary>
        /// Name and table belong together by position: fileNames[i] names files[i].
        /// </summary>
        public readonly List<string> fileNames = [];
        public readonly List<ResFile> files = [];

        /// <exception cref="InvalidDataException">The bytes hold no tables, or only a part of them.</exception>
        public static ResRoot Read(byte[] bytes, byte[]? key)
        {
            var root = new ResRoot();
            var reader = new Reader(TableFile.Decrypt(bytes, key));
            // Names and tables may come in any order between each other, and unknown fields are
            // passed over.
            while (reader.Next(out int field))
                if (field == 1)
                    root.fileNames.Add(reader.Text());
                else if (field == 2)
                    root.files.Add(ReadFile(reader.Inner()));
                else
                    reader.Skip();
            // Must precede the loop below, which uses one index for both lists. Empty data ends
            // here too, with 0 names for 0 tables.
            if (root.files.Count == 0 || root.files.Count != root.fileNames.Count)
                throw new InvalidDataException($"{root.fileNames.Count} names for {root.files.Count} tables.");
            for (int i = 0; i < root.files.Count; i++)
                Check(root.fileNames[i], root.files[i]);
            return root;
        }

        private static ResFile ReadFile(Reader reader)
        {
            var file = new ResFile();
            while (reader.Next(out int field))
                if (field == 1)
                    file.items.Add(ReadItem(reader.Inner()));
                else
                    reader.Skip();
            return file;
        }

        private static ResItem ReadItem(Reader reader)
        {
            string key = "";
            var cells = new List<int>();
            while (reader.Next(out int field))
                if (field == 1)
                    key = reader.Text();
                else if (field == 2)
                    cells.Add(reader.Place());
                else
                    reader.Skip();
            // The cells get the whole array, because their places count from its start and not
            // from that of the column.
            return new(key, new Cells(reader.Data, [.. cells]));
        }

        private static void Check(string table, ResFile file)
        {
            if (file.items.Count == 0)
                throw new InvalidDataException($"Table \"{table}\" has no columns.");
            // The first column sets the number of rows. An empty cell still needs its own entry,
            // or the counts differ.
            int rows = file.items[0].value.Count;
            foreach (var item in file.items)
                if (item.value.Count != rows)
                    throw new InvalidDataException(
                        $"Column \"{item.key}\" of table \"{table}\" has {item.value.Count} cells instead of {rows}."
                    );
        }
    }

    /// <summary>One table: its columns, the key column first.</summary>
    public sealed class ResFile
    {
        public readonly List<ResItem> items = [];
    }

    /// <summary>One column: its name and a cell for every row.</summary>
    public sealed record ResItem(string key, IReadOnlyList<string> value);

    private sealed class Cells(byte[] data, int[] places) : IReadOnlyList<string>
    {
        /// <summary>
        /// A null entry is a cell not yet decoded; an empty cell is kept as "" and so is decoded
        /// only once.
        /// </summary>
        private string?[]? texts;

        public int Count => places.Length;
        public string this[int row] => (texts ??= new string?[places.Length])[row] ??= new Reader(data, places[row]).Text();

        public IEnumerator<string> GetEnumerator() => Enumerable.Range(0, Count).Select(row => this[row]).GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    // Walks over the fields of a record. Whatever points outside of it is a fault of the file.
    private struct Reader(byte[] data, int at, int end)
    {
        private int at = at;
        /// <summary>
        /// Set by Next and needed by Skip, so Skip must follow the Next of the same field.
        /// </summary>
        private int kind;

        public Reader(byte[] data, int at = 0)
            : this(data, at, data.Length) { }

        public readonly byte[] Data => data;

        public bool Next(out int field)
        {
            field = 0;
            if (at == end)
                return false;
            // The low three bits are the kind, the rest is the field: 18 gives field 2 of kind 2.
            int tag = Number();
            (field, kind) = (tag >> 3, tag & 7);
            return true;
        }

        public string Text()
        {
            int length = Length();
            at += length;
            return length == 0 ? "" : Encoding.UTF8.GetString(data, at - length, length);
        }

        /// <summary>Where the text begins; passes over it.</summary>
        public int Place()
        {
            // Taken before Length moves on, so it points at the length in front of the text. Text
            // needs that length when a cell is read later.
            int place = at,
                length = Length();
            at += length;
            return place;
        }

        public Reader Inner()
        {
            int length = Length();
            at += length;
            // The inner reader ends where its record ends, so a bad length inside cannot reach
            // into the next record. This reader already stands behind it.
            return new(data, at - length, at);
        }

        public void Skip()
        {
            if (kind == 0)
            {
                Number();
                return;
            }
            int length = kind switch
            {
                1 => 8,
                5 => 4,
                _ => Length(),
            };
            // Length has checked itself, but the fixed 8 and 4 bytes have not been.
            if (length > end - at)
                throw Damaged();
            at += length;
        }

        private int Length()
        {
            int length = Number();
            // Compares with what is left, because at + length could overflow for a huge length.
            if (length < 0 || length > end - at)
                throw Damaged();
            return length;
        }

        private int Number()
        {
            // Each byte gives seven bits, lowest first, and a byte of 128 or more says that
            // another follows. Bytes 172 and 2 give 44 + (2 << 7) = 300. After ten bytes without
            // an end the data counts as damaged. The cast keeps the low 32 bits, so the result can
            // be negative, which Length refuses.
            long value = 0;
            for (int shift = 0; shift < 64; shift += 7)
            {
                if (at >= end)
                    throw Damaged();
                byte b = data[at++];
                value |= (long)(b & 127) << shift;
                if (b < 128)
                    return (int)value;
            }
            throw Damaged();
        }

        private readonly InvalidDataException Damaged() => new($"The data ends or goes astray at byte {at} of {data.Length}.");
    }
}
