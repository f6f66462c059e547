namespace Quorlane.Records;

/// <summary>The place where an effect or an icon is attached: on a part of a character's body, or in front of the camera.</summary>
public enum PlacementType
{
    ROOT, FOOT, CENTER, HEAD, NECK, EYE, MOUTH, R_HAND, L_HAND,
    CAMERA_DEPTH_OFF, CAMERA_DEPTH_OFF_BILLBOARD, CAMERA_LAND, CAMERA,
    WEAPON, Ex_SP1, Ex_SP2, Ex_SP3, WEAPON_EX,
    ATTACH_ROOT, ATTACH_CENTER, ATTACH_HEAD, ATTACH_EYE, ATTACH_MOUTH, ATTACH_R_HAND, ATTACH_L_HAND,
    MAX,
}
