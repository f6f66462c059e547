/*
 * Asks the game core's database for the settings of a camera or the file name of a camera
 * animation. Each lookup hands a 32-bit symbol to Ask and reads the answer from the stream that it
 * returns. The values are told apart only by their order in that stream, so the reads here must
 * follow the order of the core's writes.
 */
using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The graphics data of a camera animation: the name of its file.</summary>
    public sealed record CameraAnimationDatabaseParameter(string stFileName);

    /// <summary>The settings of one camera, such as the near camera on the left side of the party.</summary>
    public sealed record CameraDatabaseParameter
    {
        public Vector3 vEye { get; init; }
        public Vector3 vRotateDegree { get; init; }
        public float fFOV { get; init; }
        public float fNear { get; init; }
        public float fFar { get; init; }
        public float fBloomSepBlurSpread { get; init; }
        public float fBloomIntensity { get; init; }
        public float fBloomThreshold { get; init; }
        public float fBloomAddBloom { get; init; }
        public float fBloomBlurIterations { get; init; }
        public float fDepthOfField_focalDistance { get; init; }
        public float fDepthOfField_aperture { get; init; }
        public float fShadowDistance { get; init; }

        /// <summary>
        /// An object initializer runs from top to bottom, so the order of its lines decides what
        /// each property gets, while the order of the declarations above has no effect. One call
        /// takes 17 fixed-point numbers: two vectors of three, then 11 single values. A line left
        /// out would shift every value after it.
        /// </summary>
        internal static CameraDatabaseParameter Read(DataExchangeByteMemoryStream from) => new()
        {
            // Read the values in the order in which the game core writes them.
            vEye = ReadVector(from),
            vRotateDegree = ReadVector(from),
            fFOV = from.ReadFixedF32(),
            fNear = from.ReadFixedF32(),
            fFar = from.ReadFixedF32(),
            fBloomSepBlurSpread = from.ReadFixedF32(),
            fBloomIntensity = from.ReadFixedF32(),
            fBloomThreshold = from.ReadFixedF32(),
            fBloomAddBloom = from.ReadFixedF32(),
            fBloomBlurIterations = from.ReadFixedF32(),
            fDepthOfField_focalDistance = from.ReadFixedF32(),
            fDepthOfField_aperture = from.ReadFixedF32(),
            fShadowDistance = from.ReadFixedF32(),
        };
    }

    /// <summary>
    /// The core looks cameras up by the CRC-32 of their name, so a caller that already holds this
    /// hash can use the other overload.
    /// </summary>
    public CameraDatabaseParameter GetCameraParameterFromNativeDatabase(string symbol) => GetCameraParameterFromNativeDatabase(Crc32.Of(symbol));
    public CameraDatabaseParameter GetCameraParameterFromNativeDatabase(uint symbol) => CameraDatabaseParameter.Read(Ask(Bind.CameraGraphicsDatabase_GetParameter, symbol));

    public CameraAnimationDatabaseParameter GetCameraAnimationParameterFromNativeDatabase(uint symbol) =>
        new(Ask(Bind.CameraGraphicsDatabase_GetAnimationParameter, symbol).ReadString(Encoding.ASCII));

    /// <summary>
    /// C# evaluates arguments from left to right, so the next three numbers become X, Y and Z. The
    /// offsets of mood signs are read with this method too.
    /// </summary>
    static Vector3 ReadVector(DataExchangeByteMemoryStream from) => new(from.ReadFixedF32(), from.ReadFixedF32(), from.ReadFixedF32());
}
