using System.Numerics;
using System.Text;

namespace Quorlane.GameCore.Data;

/// <summary>Reads tables of looks (the appearance of beings and things), and writes looks in the format of the client.</summary>
static class LookBytes
{
    public static Dictionary<uint, T> Read<T>(string table) where T : notnull =>
        TableReader.ReadByCode<T>(table).ToDictionary(row => Crc32.Of(row.Key), row => row.Value);

    extension(DataExchangeByteMemoryStream stream)
    {
        /// <summary>Writes the appearance of a being or thing, or a part of it.</summary>
        public void WriteLook(object? lookOrPart)
        {
            // A look is the appearance of a being or thing. It is a record of texts, numbers, lists and further records.
            switch (lookOrPart)
            {
                // Write nothing for a missing look. The client then reads an empty record.
                case null: break;
                case string text: stream.WriteString(text, Encoding.ASCII); break;
                case LookName name: stream.WriteU32(name.Hash); break;
                case Enum member: stream.WriteS32(Convert.ToInt32(member)); break;
                case int number: stream.WriteS32(number); break;
                case bool flag: stream.WriteBool(flag); break;
                case float number: stream.WriteFixedF32(number); break;
                case Vector3 vector: stream.WriteVector3FixedF32(vector); break;
                case Vector4 color: for (int i = 0; i < 4; i++) stream.WriteFixedF32(color[i]); break;
                case Array list:
                    stream.WriteS32(list.Length);
                    foreach (object entry in list) stream.WriteLook(entry);
                    break;
                case { } record: stream.WriteProperties(record); break;
            }
        }

        /// <summary>Writes the values of a record in the order of its constructor's parameters.</summary>
        void WriteProperties(object record)
        {
            var type = record.GetType();
            foreach (var parameter in type.GetConstructors()[0].GetParameters())
            {
                var property = type.GetProperty(parameter.Name!)!;
                stream.WriteLook(property.GetValue(record));
            }
        }
    }
}
