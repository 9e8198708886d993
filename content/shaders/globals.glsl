// Prepended to every shader. The game sets the names with an underscore: from the material, or else from the values that all shaders share.
// A name that is never set keeps its default from here: a sunny day in the town.

uniform vec4 _DiffuseTint = vec4(1.0, 0.80, 0.58, 1.0);         // the sun
uniform float _DiffuseMult = 1.62;
uniform vec4 _DiffuseShadowTint = vec4(0.30, 0.20, 0.34, 1.0);  // the share of ambient light that is left where ambient occlusion is full
uniform vec4 _SkyTint = vec4(0.60, 0.63, 0.80, 1.0);            // light from above
uniform vec4 _AmbientTint = vec4(0.76, 0.60, 0.48, 1.0);        // light reflected by the ground
uniform float _AmbientMult = 1.0;
uniform vec4 _Fog = vec4(0.0, 120.0, 0.0, 0.0);                 // x, y: where fog begins and is thickest, in distance beyond the focus
uniform vec4 _FogColor = vec4(0.62, 0.72, 0.86, 0.0);           // alpha: the opacity of the fog where it begins
uniform vec4 _DensityFogColor = vec4(0.62, 0.72, 0.86, 0.40);
uniform vec4 _LightsParams[4];                                  // position and range of the lamps that shine in the dark
uniform float _LightsMinTreshold = 1.0;                         // the light where no lamp reaches
uniform vec4 _SwayTimer = vec4(-1.0);                           // two phases of the swaying, from 0 to 2; negative: derived from "time"
uniform vec4 _WindStrength = vec4(1.0);
uniform vec4 _WaveParams = vec4(1.0);                           // speed, density, size and height of the waves
uniform vec4 _Foam = vec4(0.0, 0.10, 0.0, 0.0);                 // x: a phase of the foam, from 0 to 2; y: the depth up to which water foams
uniform vec4 _Caustics = vec4(1.0, 0.10, 0.0, 0.0);             // how many glints there are, and how bright they are
uniform vec4 _ColorMultiplier = vec4(1.0);
uniform vec4 _ColorOffset = vec4(0.0);
uniform vec4 _ColorMin = vec4(0.0);
uniform vec4 _ColorMax = vec4(1.0);

uniform float time;                  // seconds, from 0 to 1000 * TURN
uniform vec3 eye;
uniform float focus;                 // distance from the eye to the ground it looks at

uniform sampler2D landMap;           // from above: red darkness, green contact shade, blue depth of the darkness
uniform vec4 landArea;               // x, z, 1 / width, 1 / depth of the land map

// A full turn in radians. "time" begins again after 1000 * TURN seconds. So that nothing jumps then, multiply "time" for an angle, and
// "time / TURN" for the position of a texture, only by numbers with at most three decimals.
const float TURN = 6.2831853;

vec3 limited(vec3 c) { return clamp(c * _ColorMultiplier.rgb + _ColorOffset.rgb, _ColorMin.rgb, _ColorMax.rgb); }

// How much of the light outside reaches the darkness: 1 on a sunny day.
float daylight() { return dot(_DiffuseTint.rgb * _DiffuseMult + _SkyTint.rgb * _AmbientMult, vec3(0.17)); }

// The displayed colour of the darkness at this distance from the town.
vec3 atNight(vec3 c, float away) {
    c = mix(c, vec3(0.215, 0.150, 0.405), 0.75 * smoothstep(28.0, 120.0, away));
    return limited(c * pow(vec3(daylight()), vec3(0.55, 0.58, 0.42)));
}
