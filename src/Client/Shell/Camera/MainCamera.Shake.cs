using System.Numerics;

namespace Quorlane.Client.Shell;

/// <summary>The main camera: a root at its position, below it an object that shakes, and below that the camera itself.</summary>
public sealed partial class MainCamera : SingletonComponent<MainCamera>
{
    readonly ShakeParameter shake = new();

    public bool IsShake => shake.bEnable;
    public Vector3 GetMainCameraShakeOffset() => shake.vOffset;

    /// <summary>Starts shaking the camera.</summary>
    /// <param name="fWaitSec">Seconds between two jumps of the camera; 0 to stop shaking.</param>
    public void SetShake(Vector3 vSize, float fWaitSec) => shake.Set(vSize, fWaitSec);

    internal void UpdateShakeParameter() => Object.Parent!.Position = shake.vOffset;

    /// <summary>The state of a camera shake: how far the camera is from its normal place now, and when it jumps to the other side.</summary>
    public sealed class ShakeParameter
    {
        // The seconds until the next jump, and the seconds between two jumps.
        float fSec, fWaitSec;

        /// <summary>Whether each jump of the shaking camera goes in a random direction: either sideways, or up and down.</summary>
        bool bRandom;

        public bool bEnable { get; private set; }
        public Vector3 vOffset { get; private set; }

        public void Set(Vector3 vSize, float _fWaitSec)
        {
            Reset();
            float secondsBetweenJumps = _fWaitSec;
            bool onlyStops = secondsBetweenJumps <= 0;
            if (onlyStops) return;
            bEnable = true;
            vOffset = vSize;
            fWaitSec = secondsBetweenJumps;
            // With a size in both directions, each jump goes either sideways or up and down, at random.
            bRandom = vSize.X != 0 && vSize.Y != 0;
        }

        public void Reset()
        {
            bEnable = false;
            vOffset = Vector3.Zero;
            fSec = 0;
        }

        /// <summary>Lets the camera jump to the opposite side each time that fWaitSec has passed. Called once per frame.</summary>
        public void Update()
        {
            fSec -= Clock.Delta;
            if (!bEnable || fSec > 0) return;
            fSec = fWaitSec;
            if (!bRandom) vOffset = -vOffset;
            else vOffset *= Fate.Dice().Next(2) == 0 ? new Vector3(-1, 1, 1) : new Vector3(1, -1, 1);
        }
    }
}
